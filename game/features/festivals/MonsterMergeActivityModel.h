#pragma once
#include "engine/Names.h"

struct Deed;
struct MergeEggActivityTaskData;
namespace GameProto {
class Large_festival_event_data;
}

// A task of the dragon nursery: to get new dragons of certain kinds. Each of its stages has a reward.
struct MonsterMergeData {
    int32_t rewardLevel = 0;    // the server's number for the task, from 0
    int32_t completeCount = 0;  // dragons that have counted
    int32_t receiveIndex = 0;   // how many stages were claimed
    const MergeEggActivityTaskData* taskData = nullptr;

    bool ReceiveBothRewardOver() const;
    bool CanReceive() const;
    int32_t GetProgressCount() const;  // dragons needed for the current stage, or for the last one when all are claimed
    int32_t GetRewardCount() const;
};

// The dragon nursery, a festival. While it is on, merges of dragon eggs now and then bring an extra egg, and new
// dragons count for three tasks.
class MonsterMergeActivityModel {
public:
    static void RequestCallBack(const GameProto::Large_festival_event_data& data);

    static int32_t MergeActivityOutPut(int32_t merged);  // id of the extra egg that a merge brings; 0 for none
    static void Hear(const Deed& deed);                  // new dragons count

    static const std::vector<MonsterMergeData>& MonsterMergeDataList();
    static int32_t MergeActivityRewardId();
    static void ReceiveMergeActivityReward(int32_t level);
    static inline GameEvent<int32_t> Event_RefreshData;  // a stage was claimed; with the task's rewardLevel
};
