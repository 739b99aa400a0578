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

// A wish: some things of one kind, in return for a reward and points. Each wish has a stall on the island.
struct ExchangeActivityGameData {
    int32_t onlyID = 0;
    const ExchangeActivityTaskData* tableData = nullptr;
    CommonRewardData needItem, reward;

    int32_t CurrentCount() const;  // how many of the wished things the player has
    int32_t NeedDiamond() const;   // the price in gems of those that are missing
};

// The Market of Wishes, a festival. Merging now and then brings a stall with a wish. A player who grants the wish gets
// its reward, and points towards greater ones.
class ExchangeActivityModel {
public:
    static constexpr int32_t Task_Limit = 5;  // stalls at the same time
    static constexpr int32_t ScoreItem = 12;  // the currency of the points

    static void IntializeGameData(const GameProto::Large_festival_event_data& data);
    static const ExchangeActivityGameData* GetExchangeActivityData(int32_t onlyID);  // null when the wish is over
    static int64_t StartTimestamp();  // of the festival, in seconds of the server's clock
    static int64_t EndTimestamp();

    // ---- the stalls
    static void Hear(const Deed& deed);  // a merge may bring a stall
    static inline GameEvent<> Event_OnExchangeActivityCurrentCountChanged;
    static void OnExchangeActivityItemClick(MapObject& stall);

    static void Serve(MapObject& stall, bool withGems);  // grants the wish, once the things have flown to the stall
    static void DeleteExchangeActivityTask(MapObject& stall);                // turns the wish down
    static void RequestServer_RemoveExchangeActivityItem(MapObject& stall);  // removes a stall whose time is over

    // ---- the points
    static int32_t CurrentScore();
    static int32_t ReceivedID();    // how many stages of the points were claimed
    static int32_t CanReceiveID();  // how many stages with a reward are reached
    static const ExchangeActivityRewardData* NextTarget();
    static const std::vector<CommonRewardData>& ScoreRewards();
    static void ReceiveScoreReward(std::function<void()> received);  // claims the rewards of all reached stages

private:
    static void TryCreateExchangeActivityTask(Vec3 merged);
    static void TryChangeCurrentCount(int32_t objectId);  // the player has more or fewer things of this kind
    static bool CompleteExchangeActivityTask(MapObject& stall, const std::vector<Ref<MapObject>>& given, int32_t price);
};
