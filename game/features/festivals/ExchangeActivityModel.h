#pragma once
#include "engine/Names.h"
#include "game/purse/CommonRewardData.h"

class MapObject;
struct Deed;
struct ExchangeActivityRewardData;
struct ExchangeActivityTaskData;
namespace GameProto {
class Large_festival_event_data;
}

// A wish: some things of one kind, for a reward and points. A stall on the island stands for it.
struct ExchangeActivityGameData {
    int32_t onlyID = 0;
    const ExchangeActivityTaskData* tableData = nullptr;
    CommonRewardData needItem, reward;

    int32_t CurrentCount() const;  // on living land
    int32_t NeedDiamond() const;   // for those that are missing
};

// The market of wishes: merging brings a stall now and then. Who serves it gets its reward, and points towards greater
// ones.
class ExchangeActivityModel {
public:
    static constexpr int32_t Task_Limit = 5;
    static constexpr int32_t ScoreItem = 12;

    static void IntializeGameData(const GameProto::Large_festival_event_data& data);
    static const ExchangeActivityGameData* GetExchangeActivityData(int32_t onlyID);  // null when it is served or over
    static int32_t StartTimestamp();
    static int32_t EndTimestamp();

    // ---- the stalls
    static void Hear(const Deed& deed);  // a merge may bring one
    static Event<>& Event_OnExchangeActivityCurrentCountChanged();
    static void OnExchangeActivityItemClick(MapObject& stall);

    static void Serve(MapObject& stall, bool withGems);  // what is wished for flies there first
    static void DeleteExchangeActivityTask(MapObject& stall);

    // ---- the points
    static int32_t CurrentScore();
    static int32_t ReceivedID();    // stages taken
    static int32_t CanReceiveID();  // and reached
    static const ExchangeActivityRewardData* NextTarget();
    static const std::vector<CommonRewardData>& ScoreRewards();
    static void ReceiveScoreReward(std::function<void()> received);  // all that are reached

private:
    static void TryCreateExchangeActivityTask(Vec3 merged);
    static void TryChangeCurrentCount(int32_t objectId);  // there are more or fewer of these
    static bool CompleteExchangeActivityTask(MapObject& stall, const std::vector<Ref<MapObject>>& served,
                                             int32_t price);
};
