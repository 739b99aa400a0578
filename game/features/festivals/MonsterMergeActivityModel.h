#pragma once
#include "engine/Names.h"

struct Deed;
struct MergeEggActivityTaskData;
namespace GameProto {
class Large_festival_event_data;
}

// Dragons of some kinds to be brought up, in stages that each have a reward.
struct MonsterMergeData {
    int32_t rewardLevel = 0;  // the server's number of it, from 0
    int32_t completeCount = 0;
    int32_t receiveIndex = 0;  // stages taken
    const MergeEggActivityTaskData* taskData = nullptr;

    bool ReceiveBothRewardOver() const;
    bool CanReceive() const;
    int32_t GetProgressCount() const;  // what this stage takes, or the last one
    int32_t GetRewardCount() const;
};

// The dragon nursery: while it lasts, merging dragons now and then brings an egg more, and new dragons count for three
// tasks.
class MonsterMergeActivityModel {
public:
    static void RequestCallBack(const GameProto::Large_festival_event_data& data);

    static int32_t MergeActivityOutPut(int32_t merged);  // the egg that comes along; 0 for none
    static void Hear(const Deed& deed);                  // new dragons count

    static const std::vector<MonsterMergeData>& MonsterMergeDataList();
    static int32_t MergeActivityRewardId();
    static void ReceiveMergeActivityReward(int32_t level);
    static Event<int32_t>& Event_RefreshData();  // a stage of this level was taken
};
