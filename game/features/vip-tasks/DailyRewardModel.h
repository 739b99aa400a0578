#pragma once
#include <cstdint>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

class MapObject;
namespace GameProto {
class Treasure_data;
}
struct RankData;

// The gift that is on its way.
struct DailyRewardData {
    int32_t table_id = 1;  // the raid grade that it belongs to
    int32_t boxId = 0;     // the map object
    int32_t status = 0;    // a Treasure_box_status
    int32_t finishTime = 0;
};

// Every 23 hours the player gets a gift. How much is in it follows from the raid grade, and keeps up with that until it
// is taken. The very first one is there at once.
class DailyRewardModel {
public:
    static constexpr int32_t REWARD_DELTA_TIME = 82800;  // seconds

    static void InitializeLoadServerData(const GameProto::Treasure_data& treasure);
    static void InitializeLocalCacheData();
    static void SaveDailyRewardData();  // in the full save

    static const DailyRewardData& Data();
    static bool IsFirst();
    static int32_t SecondsLeft();  // 0 once it is there

    // Throws it from the boat onto the nearest free land, or into a loot ball where there is no room, and sends for the
    // next one. Null before its time.
    static MapObject* Receive(engine::Vec3 boat);

    static const RankData* NextRankData();            // null at the highest grade
    static engine::Event<>& Event_DataInitialized();  // another gift is on its way
};
