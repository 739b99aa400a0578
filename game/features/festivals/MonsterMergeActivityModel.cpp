#include "game/features/festivals/MonsterMergeActivityModel.h"

#include <network.pb.h>
#include <span>

#include "engine/core/Random.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/purse/ComUtil.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

struct State : Owner {
    std::vector<MonsterMergeData> tasks;
    int32_t egg = 0, rewardId = 0;
    Claim claim;
};
PerGame<State> S;

struct Player {
    std::vector<Deed> uncounted;  // new dragons to count once the festival's data has arrived
};
PerGame<Player, engine::Ends::WithPlayer> P;

bool IsIslandBuilt() { return OnIsland() && !MapMgr::IsMapInitialzeLoading(); }
bool IsOn() { return MonthlyActivityModel::GetState(MonthlyActivityType::Task) && IsIslandBuilt(); }

void ActivityCanReceive()
{
    auto waiting = std::ranges::count_if(S().tasks, [](const MonsterMergeData& task) { return task.CanReceive(); });
    MonthlyActivityModel::SetRedMount(MonthlyActivityType::Task, int32_t(waiting));
}

void Count(const Deed& deed)
{
    const int32_t monster = deed.id, count = deed.count;
    for (MonsterMergeData& task : S().tasks) {
        if (std::ranges::find(task.taskData->target, monster) == task.taskData->target.end()) continue;
        task.completeCount += count;
        Festival_merge_event event;
        event.set_level(MERGE_MONSTER_LEVEL(task.rewardLevel));
        event.set_add_count(uint32_t(count));
        NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_FESTIVAL_MERGE, &event);
    }
}

void CountNewDragons()
{
    for (const Deed& deed : std::exchange(P().uncounted, {})) Count(deed);
    ActivityCanReceive();
}

}  // namespace

bool MonsterMergeData::ReceiveBothRewardOver() const { return receiveIndex >= int32_t(taskData->needNum.size()); }

bool MonsterMergeData::CanReceive() const { return !ReceiveBothRewardOver() && completeCount >= GetProgressCount(); }

int32_t MonsterMergeData::GetProgressCount() const
{
    return taskData->needNum.at(std::min(size_t(receiveIndex), taskData->needNum.size() - 1));
}

int32_t MonsterMergeData::GetRewardCount() const
{
    return taskData->rewardNum.at(std::min(size_t(receiveIndex), taskData->rewardNum.size() - 1));
}

void MonsterMergeActivityModel::RequestCallBack(const Large_festival_event_data& data)
{
    State& s = S();
    s.egg = int32_t(data.merge().rand_item().id());
    s.rewardId = int32_t(data.merge().reward_id());
    s.tasks.clear();
    for (const Single_merge_data& task : data.merge().merge_data()) {
        const auto* row = TableDataMgr::GetSingleMergeEggActivityTaskData(int32_t(task.level()) + 1);
        if (!row || row->needNum.empty() || row->rewardNum.empty()) continue;
        s.tasks.push_back({int32_t(task.level()), int32_t(task.count()), int32_t(task.received_index()), row});
    }
    CountNewDragons();
}

// Only merges of eggs, the first level of each dragon, bring the extra egg, and never merges of that egg itself.
int32_t MonsterMergeActivityModel::MergeActivityOutPut(int32_t merged)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(merged);
    bool isEgg = row && Handbook(row->illustration) == Handbook::Monster && merged % 10 == 1;
    if (!IsOn() || !isEgg || merged == S().egg || !TableDataMgr::GetSingleMapObjectData(S().egg)) return 0;
    const float drawn = engine::Random::Shared().Float(0, 1);
    Debug::LogFormat("随机值：{0}", drawn);
    constexpr size_t tasks = 3;  // only their rows have chances
    const auto& rows = TableDataMgr::GetAllMergeEggActivityTaskDatas();
    for (const MergeEggActivityTaskData* chance : std::span(rows).first(std::min(rows.size(), tasks))) {
        if (chance->quality != row->rarity) continue;
        if (drawn * 10000 >= float(chance->eggRate)) return 0;
        AnalyticsModel::UserDefineEvent(SelfEvent::MergeActivity_EggAppear, Format("品质{0}", row->rarity));
        return S().egg;
    }
    return 0;
}

void MonsterMergeActivityModel::Hear(const Deed& deed)
{
    if (deed.what != Deed::Created || !IsIslandBuilt()) return;
    P().uncounted.push_back(deed);
    if (IsOn()) return CountNewDragons();
    if (MonthlyActivityModel::IsKnown()) P().uncounted.clear();
}

const std::vector<MonsterMergeData>& MonsterMergeActivityModel::MonsterMergeDataList() { return S().tasks; }
int32_t MonsterMergeActivityModel::MergeActivityRewardId() { return S().rewardId; }

void MonsterMergeActivityModel::ReceiveMergeActivityReward(int32_t level)
{
    auto task = std::ranges::find(S().tasks, level, &MonsterMergeData::rewardLevel);
    if (task == S().tasks.end() || !task->CanReceive()) return;
    const CommonRewardData reward(S().rewardId, task->GetRewardCount());
    int32_t stage = task->receiveIndex + 1;
    Merge_reward_event event;
    event.set_level(MERGE_MONSTER_LEVEL(level));
    event.set_reward_level(uint32_t(stage));
    if (auto ball = DataConvert::LootBallOf({reward})) *event.mutable_add_floating() = *ball;
    auto answered = [=](const Large_festival_event_common_response&, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        auto done = std::ranges::find(S().tasks, level, &MonsterMergeData::rewardLevel);
        if (done != S().tasks.end()) done->receiveIndex = stage;
        AnalyticsModel::UserDefineEvent(SelfEvent::MergeActivity_ProgressAppear,
                                        Format("任务:{0}阶段：{1}", done - S().tasks.begin(), stage - 1));
        ComUtil::AddPlayerData({reward}, {.isShown = true});
        Event_RefreshData().Raise(level);
        ActivityCanReceive();
    };
    S().claim.Send(&S(), NetAPIDef::eCTS_EVENT_MERGE_REWARD, &event, answered);
}
