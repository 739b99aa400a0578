#pragma once
#include <cstdint>

#include "engine/core/Event.h"
#include "engine/core/Math.h"

class MapObject;
namespace GameProto {
class Treasure_data;
}
struct RankData;

// The daily gift that is on its way.
struct DailyRewardData {
    int32_t table_id = 1;    // id of the RankData (raid grade) that decides on the gift
    int32_t boxId = 0;       // the map object
    int32_t status = 0;      // a Treasure_box_status
    int64_t finishTime = 0;  // server time in seconds at which the gift arrives
};

// Every 23 hours the player gets a gift, which is better at a higher raid grade. The grade counts at the moment when
// the player takes the gift. The very first gift is there at once.
class DailyRewardModel {
public:
    static constexpr int32_t REWARD_DELTA_TIME = 82800;  // seconds

    static void InitializeLoadServerData(const GameProto::Treasure_data& treasure);
    static void InitializeLocalCacheData();
    static void SaveDailyRewardData();  // in the full save

    static const DailyRewardData& Data();
    static bool IsFirst();
    static int32_t SecondsLeft();  // until the gift arrives; 0 once it is there
    static bool IsReady();         // the player can take it

    // Takes the gift: it jumps from the boat onto the first free cell of the island, or comes in a loot ball when there
    // is none. Then the next gift sets out. Null when the gift is not ready.
    static MapObject* Receive(engine::Vec3 boat);

    static const RankData* NextRankData();  // null at the highest grade

    static inline engine::GameEvent<> Event_DataInitialized;  // the gift has changed, or the next one has set out
};
