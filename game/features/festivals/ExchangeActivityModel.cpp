#include "game/features/festivals/ExchangeActivityModel.h"

#include <network.pb.h>

#include "engine/core/Random.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/festivals/ExchangeActivityUI.h"
#include "game/features/festivals/ExchangeItem.h"
#include "game/features/festivals/MonthlyActivityModel.h"
#include "game/features/festivals/MonthMainContrl.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/Movements.h"
#include "game/map/records/DataConvert.h"
#include "game/map/records/ObjectReport.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlayerModel.h"
#include "game/screen/MainUICtrl.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;

namespace {

constexpr int32_t stallId = MapObject::OBJECT_ID_EXCHANGE_ITEM;

struct State : Owner {
    std::vector<CommonRewardData> scoreConfig, rewardConfig;  // rewards by stage of the points, and by level of a wish
    Dict<int32_t, ExchangeActivityGameData> dataDic;
    int32_t onlyID = 0;  // the highest id that a wish has had so far
    int64_t startTimestamp = 0, endTimestamp = 0;
    int32_t currentScore = 0, receivedID = 0;
    Ref<MapObject> served;  // the stall to which things are flying
    Request receiving{ReloadIfLost::Yes};
};
PerGame<State> S;

bool IsOpen() { return MonthlyActivityModel::GetState(MonthlyActivityType::Exchange); }

std::vector<CommonRewardData> ReadItems(const Common_item_list& items)
{
    std::vector<CommonRewardData> rewards;
    for (const Common_item& item : items.list()) rewards.emplace_back(item);
    return rewards;
}

// Opens the wish of a table row. A row is skipped when it is incomplete or the server names no reward for its level.
void Open(int32_t onlyID, const ExchangeActivityTaskData* row)
{
    size_t level = row ? size_t(row->taskLevel) - 1 : 0;
    if (!row || row->needItem.size() != 2 || level >= S().rewardConfig.size()) return;
    S().dataDic[onlyID] = {onlyID, row, {row->needItem[0], row->needItem[1]}, S().rewardConfig[level]};
}

const ExchangeActivityTaskData* RandomOneExchangeTask()
{
    std::vector<const ExchangeActivityTaskData*> rows;
    int32_t totalWeight = 0;
    for (const ExchangeActivityTaskData* row : TableDataMgr::GetAllExchangeActivityTaskDatas()) {
        if (row->needItem.empty() || !TableDataMgr::GetSingleMapObjectData(row->needItem[0])) continue;
        rows.push_back(row);
        totalWeight += row->weight;
    }
    if (totalWeight < 1) return nullptr;
    int32_t drawn = engine::Random::Shared().Int(0, totalWeight);
    // Because of <=, the first row has one chance more than its weight, and the last row one less.
    for (const ExchangeActivityTaskData* row : rows) {
        drawn -= row->weight;
        if (drawn <= 0) return row;
    }
    return rows.back();
}

void RefreshRedpoint()
{
    MonthlyActivityModel::SetRedMount(MonthlyActivityType::Exchange,
                                      ExchangeActivityModel::CanReceiveID() - ExchangeActivityModel::ReceivedID());
}

Festival_exchange_event About(const ExchangeActivityGameData& task, FESTIVAL_EXCHANGE_OPERATE what)
{
    Festival_exchange_event event;
    event.set_type(what);
    event.mutable_task()->set_only_id(uint32_t(task.onlyID));
    event.mutable_task()->set_task_id(uint32_t(task.tableData->id));
    return event;
}

void Report(const Festival_exchange_event& event)
{
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_FESTIVAL_EXCHANGE, &event);
}

void Note(SelfEvent event, int32_t number) { AnalyticsModel::UserDefineEvent(event, number); }

// The objects to hand over, at most the required number. Only objects on cured land that are not merging or vanishing.
std::vector<Ref<MapObject>> GetRemoveList(const ExchangeActivityGameData& task)
{
    std::vector<Ref<MapObject>> given;
    const MapMgr::ObjectList* things = MapMgr::GetMapObjectEntityListByID(task.needItem.rewardID);
    if (!things) return given;
    for (MapObject* thing : *things) {
        if (int32_t(given.size()) == task.needItem.rewardCount) break;
        bool isFree = thing->currentMergeState == MergeState::CanMerge && !thing->IsVanishing();
        if (thing->IsPurified() && isFree) given.push_back(thing);
    }
    return given;
}

// Puts a thing that has flown to the stall back on its cell.
void PutBack(MapObject& thing)
{
    thing.SetReserved(false);
    thing.node->SetScale(1);
    MapMgr::SetMapObjectToNormolPostion(thing, thing.StaticPos());
}

// Lets the points fly to the market's button on the main screen.
void FlyPoints(Vec3 place, int32_t count)
{
    const auto* screen = UIMgr::GetUI<MainUICtrl>(UIDef::MainUI);
    if (!screen) return;
    for (const MonthMainContrl* festival : screen->monthMainContrlList) {
        if (MonthlyActivityType(festival->type) != MonthlyActivityType::Exchange) continue;
        AnimMgr::PlayTipFlyAnimation({.startPos = place,
                                      .iconName = "special_item_icon_12",
                                      .startFromMap = true,
                                      .endPos = festival->activityButton->node->WorldPosition(),
                                      .count = count});
    }
}

// Opens a wish and places its stall on the cell. The stall comes flying from where the merge took place.
void CreateExchangeActivityTask(Vec3 merged, Point cell)
{
    State& s = S();
    const int32_t id = s.onlyID + 1;
    Open(id, RandomOneExchangeTask());
    const ExchangeActivityGameData* task = s.dataDic.Find(id);
    MapObject* stall = task ? MapMgr::AddMapObjectOnGrid(cell, stallId) : nullptr;
    if (!stall) {
        s.dataDic.Remove(id);
        return;
    }
    s.onlyID = id;
    stall->exchangeActivityItemID = id;
    stall->deleteTimeStamp = s.endTimestamp;
    stall->node->Get<ExchangeItem>()->InitializeExchangeActivityItem();
    AnimMgr::PlayMoveAnimation(*stall, merged, stall->node->WorldPosition());
    Festival_exchange_event event = About(*task, FESTIVAL_EXCHANGE_CREATE_TASK);
    *event.mutable_add_object() = DataConvert::GetAddObjData(*stall);
    Report(event);
    Note(SelfEvent::ExchangeActivity_Create, task->tableData->id);
}

}  // namespace

int32_t ExchangeActivityGameData::CurrentCount() const
{
    return MapMgr::GetMapObjectEntityCountByID(needItem.rewardID);
}

int32_t ExchangeActivityGameData::NeedDiamond() const
{
    return tableData->needGem * std::max(needItem.rewardCount - CurrentCount(), 0);
}

void ExchangeActivityModel::IntializeGameData(const Large_festival_event_data& data)
{
    State& s = S();
    s.startTimestamp = int64_t(data.open_data().start_time());
    s.endTimestamp = int64_t(data.open_data().end_time());
    if (PlayerProfile::LoadExchangeActivityEndTime() < s.endTimestamp) {
        PlayerProfile::ClearExchangeActivityCompleteTime();
    }
    PlayerProfile::SaveExchangeActivityEndTime(s.endTimestamp);
    s.receivedID = std::max(int32_t(data.exchange().received_index()), 0);
    s.currentScore = int32_t(data.exchange().score());
    s.scoreConfig = ReadItems(data.exchange().score_reward_config());
    s.rewardConfig = ReadItems(data.exchange().task_reward_config());
    s.dataDic = {};
    for (const Festival_task_data& task : data.exchange().task_list()) {
        s.onlyID = std::max(s.onlyID, int32_t(task.only_id()));
        if (task.status() != FESTIVAL_TASK_STATUS_DEFAULT) continue;
        Open(int32_t(task.only_id()), TableDataMgr::GetSingleExchangeActivityTaskData(int32_t(task.task_id())));
    }
    RefreshRedpoint();
}

const ExchangeActivityGameData* ExchangeActivityModel::GetExchangeActivityData(int32_t onlyID)
{
    return S().dataDic.Find(onlyID);
}

int64_t ExchangeActivityModel::StartTimestamp() { return S().startTimestamp; }
int64_t ExchangeActivityModel::EndTimestamp() { return S().endTimestamp; }

// ---- the stalls

void ExchangeActivityModel::Hear(const Deed& deed)
{
    if (deed.what == Deed::Merged) TryCreateExchangeActivityTask(deed.place);
    if (deed.what == Deed::Gained || deed.what == Deed::Lost) TryChangeCurrentCount(deed.id);
}

void ExchangeActivityModel::TryCreateExchangeActivityTask(Vec3 merged)
{
    if (!IsOpen() || !OnIsland() || !MapMgr::HasEmptyPlot()) return;
    if (S().dataDic.Size() >= size_t(Task_Limit) || engine::Random::Shared().Int(0, 100) < 50) return;
    const MapObjectData* kind = TableDataMgr::GetSingleMapObjectData(stallId);
    std::vector<MapGrid*> room =
        kind ? MapMgr::GetPlacableGrids(MapMgr::GetPointByWorldPos(merged), *kind) : std::vector<MapGrid*>();
    if (!room.empty()) CreateExchangeActivityTask(merged, room[0]->point);
}

void ExchangeActivityModel::TryChangeCurrentCount(int32_t objectId)
{
    bool isWanted =
        std::ranges::any_of(S().dataDic, [&](const auto& task) { return task.second.needItem.rewardID == objectId; });
    if (!isWanted) return;
    ExchangeItem::RefreshAllActivityItem();
    Event_OnExchangeActivityCurrentCountChanged().Raise();
}

void ExchangeActivityModel::OnExchangeActivityItemClick(MapObject& stall)
{
    if (S().served || !GetExchangeActivityData(stall.exchangeActivityItemID)) return;
    ExchangeActivityUI::Open(stall);
}

void ExchangeActivityModel::Serve(MapObject& stall, bool withGems)
{
    const ExchangeActivityGameData* task = GetExchangeActivityData(stall.exchangeActivityItemID);
    if (!task || S().served) return;
    std::vector<Ref<MapObject>> given = GetRemoveList(*task);
    if (!withGems && int32_t(given.size()) < task->needItem.rewardCount) return;
    // Fixes the price that the stall's window shows, because the player may get more of the wished things while these
    // fly to the stall.
    const int32_t price = withGems ? task->NeedDiamond() : 0;
    if (given.empty()) return void(CompleteExchangeActivityTask(stall, given, price));
    S().served = &stall;
    for (const auto& thing : given) thing->SetReserved(true);
    auto arrived = [given, price] {
        Ref<MapObject> place = std::exchange(S().served, {});
        if (place && CompleteExchangeActivityTask(*place, given, price)) return;
        if (place) place->isCanBeSelected = true;
        for (const auto& thing : given) {
            if (thing) PutBack(*thing);
        }
    };
    Movements::MustEnd(AnimMgr::PlayExchangeActivityItemAnimation(stall, given, Alive(&S(), arrived)));
}

// Grants the wish. Returns false and changes nothing if one of the things no longer exists, if the player has too few
// gems, or while a request about festivals is under way, whose reply would not include this wish.
bool ExchangeActivityModel::CompleteExchangeActivityTask(MapObject& stall, const std::vector<Ref<MapObject>>& given,
                                                         int32_t price)
{
    const ExchangeActivityGameData* known = GetExchangeActivityData(stall.exchangeActivityItemID);
    bool isWhole = std::ranges::all_of(given, [](const auto& thing) { return bool(thing); });
    if (!IsOpen() || !known || !isWhole) return false;
    const ExchangeActivityGameData task = *known;
    int32_t score = task.tableData->scoreReward, reached = CanReceiveID();
    if (PlayerData::CurrentGem() < price) return false;

    const std::vector<int32_t> rewards(task.reward.Pieces(), task.reward.rewardID);
    Festival_exchange_event event =
        About(task, price ? FESTIVAL_EXCHANGE_DIAMOND_COMPLETE_TASK : FESTIVAL_EXCHANGE_COMPLETE_TASK);
    for (const auto& thing : given) *event.add_remove_list() = DataConvert::GetCoord(thing->StaticPos());
    *event.add_remove_list() = DataConvert::GetCoord(stall.StaticPos());
    *event.mutable_add_floating() = DataConvert::GetMapObjectData(rewards);
    event.set_add_score(uint32_t(score));
    event.set_diamond(uint32_t(price));
    if (price) Note(SelfEvent::ExchangeActivity_CompleteWithDiamond, task.tableData->id);
    Report(event);

    Vec3 place = stall.node->WorldPosition();
    S().dataDic.Remove(task.onlyID);
    MapMgr::RemoveMapObjectEntity(stall);
    for (const auto& thing : given) MapMgr::RemoveMapObjectEntity(*thing);
    if (price) PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, -price);
    S().currentScore += score;
    BackpackModel::ChangeCount(ScoreItem, score);
    if (MapObject* ball = TrophyBallMgr::AddTrophyBall(place, rewards)) {
        VFXMgr::PlayMapChestOpenVFX(ball->node->WorldPosition() + Vec3(0, 1.3f));
        AnimMgr::PlayExchangeActivityTrophyBallAnimation(*ball);
    }
    FlyPoints(place + Vec3(0, 1.3f), score);
    RefreshRedpoint();
    Note(SelfEvent::ExchangeActivity_Complete, task.tableData->id);
    const auto* stage = TableDataMgr::GetSingleExchangeActivityRewardData(CanReceiveID() - 1);
    if (stage && CanReceiveID() != reached) Note(SelfEvent::ExchangeActivity_IncreaseLevel, stage->needScore);
    return true;
}

void ExchangeActivityModel::DeleteExchangeActivityTask(MapObject& stall)
{
    const ExchangeActivityGameData* task = GetExchangeActivityData(stall.exchangeActivityItemID);
    if (!task) return Debug::LogError("错误,请求一个删除一个不存在的兑换活动");
    Festival_exchange_event event = About(*task, FESTIVAL_EXCHANGE_DELETE_TASK);
    *event.add_remove_list() = DataConvert::GetCoord(stall.StaticPos());
    Report(event);
    Note(SelfEvent::ExchangeActivity_Delete, task->tableData->id);
    S().dataDic.Remove(task->onlyID);
    VFXMgr::PlayBatterballVFX(stall.node->WorldPosition(), "MapEffect");
    MapMgr::RemoveMapObjectEntity(stall);
}

void ExchangeActivityModel::RequestServer_RemoveExchangeActivityItem(MapObject& stall)
{
    ObjectReport report;
    report.Remove(stall);
    MapMgr::RemoveMapObjectEntity(stall);
    report.Send(OBJECT_ACT_TYPE_DELETE);
}

// ---- the points

int32_t ExchangeActivityModel::CurrentScore() { return S().currentScore; }
int32_t ExchangeActivityModel::ReceivedID() { return S().receivedID; }
const std::vector<CommonRewardData>& ExchangeActivityModel::ScoreRewards() { return S().scoreConfig; }

int32_t ExchangeActivityModel::CanReceiveID()
{
    int32_t reached = 0;
    for (const ExchangeActivityRewardData* stage : TableDataMgr::GetAllExchangeActivityRewardDatas()) {
        bool hasReward = size_t(stage->id) < ScoreRewards().size();
        if (hasReward && CurrentScore() >= stage->needScore) reached = stage->id + 1;
    }
    return reached;
}

const ExchangeActivityRewardData* ExchangeActivityModel::NextTarget()
{
    const auto& stages = TableDataMgr::GetAllExchangeActivityRewardDatas();
    if (stages.empty()) return nullptr;
    return stages[std::min(size_t(CanReceiveID()), stages.size() - 1)];
}

void ExchangeActivityModel::ReceiveScoreReward(std::function<void()> received)
{
    State& s = S();
    const int32_t reached = CanReceiveID();
    if (!IsOpen() || s.receivedID >= reached) return;
    const std::vector<CommonRewardData> rewards(s.scoreConfig.begin() + s.receivedID, s.scoreConfig.begin() + reached);
    Exchange_score_reward_event event;
    event.set_score_level(uint32_t(reached));
    if (auto ball = DataConvert::LootBallOf(rewards)) *event.mutable_add_floating() = *ball;
    auto answered = [=](const Large_festival_event_common_response&, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        S().receivedID = reached;
        ComUtil::AddPlayerData(rewards, {.isShown = true});
        RefreshRedpoint();
        if (received) received();
        if (reached < int32_t(TableDataMgr::GetAllExchangeActivityRewardDatas().size())) return;
        // The stored time is that of earlier runs of the program.
        double seconds = Time::GameTime() + PlayerProfile::LoadExchangeActivityCompleteTime();
        Note(SelfEvent::ExchangeActivity_CompleteTime, int32_t(std::ceil(seconds / 3600)));
    };
    s.receiving.Send(&s, NetAPIDef::eCTS_EVENT_EXCHANGE_SCORE_REWARD, &event, answered);
}
