#include "game/features/activities/QitianleModel.h"

#include <network.pb.h>

#include "engine/assets/Settings.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Deeds.h"
#include "game/core/GameConfig.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/raids/RaidVerdict.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;
using engine::Settings;
using Type = Qitianle_TaskType;
using Task = QitianleUI_TaskItemData;
using Day = QitianleUI_DailyItemData;

namespace {

constexpr std::string_view onlineTime = "QitianleOnlineTime";  // stored seconds, shared by all players of this device
constexpr float onlineGoal = 600;                              // seconds

struct State : Owner {
    Request loading, receivingLast{ReloadIfLost::Yes};
    std::map<int32_t, Claim> finishing;                           // by task
    std::map<std::pair<int32_t, int32_t>, Claim> receivingStage;  // by day and stage
};
PerGame<State> S;

struct Player : Owner {
    QitianleModel::QitianleBackGroundConfig qitianleConfig;
    std::vector<Day> days;
    int32_t selectDay = 1, curScore = 0, finalRewardNeedPoint = 0;
    CommonRewardData finalReward;
    bool finalRewardRecieve = false, canShowTipAnimation = false;
    bool startStatisticsTime = false;  // time played counts towards a task
};
PerGame<Player, engine::Ends::WithPlayer> P;

bool IsSuccess(const Game_common_response& reply) { return reply.status() == GAME_COMMON_STATUS_SUCCESS; }

std::string KeyOf(std::string_view what) { return Format("{0}{1}", what, PlayerData::UserID()); }

void Note(SelfEvent event, std::string text) { AnalyticsModel::UserDefineEvent(event, text); }
void Note(SelfEvent event, int32_t number) { Note(event, engine::ToText(number)); }

Day* FindDay(int32_t id)
{
    std::vector<Day>& days = P().days;
    return id > 0 && size_t(id) <= days.size() ? &days[size_t(id) - 1] : nullptr;
}

// Replies look up their task by its id, because the event may have been loaded again since the request.
Task* FindTask(int32_t day, int32_t id)
{
    Day* found = FindDay(day);
    if (!found) return nullptr;
    auto task = std::ranges::find(found->tasks, id, [](const auto& one) { return one->taskId; });
    return task == found->tasks.end() ? nullptr : task->get();
}

bool AnyReward() { return std::ranges::any_of(P().days, &Day::HasReward); }

// ---- reading the server's answer

Day Read(const Activity_task_daily_config& record, int32_t id)
{
    Day day{
        .id = id, .startTime = int64_t(record.start_time()), .activePoint = int32_t(record.daily_total_active_point())};
    for (const Activity_task_daily_reward& stage : record.stage_reward()) {
        day.stageRewards.push_back(
            {int32_t(stage.need_activie_point()), CommonRewardData(stage.reward()), stage.received()});
    }
    for (const Activity_task_daily_item& task : record.list()) {
        day.tasks.push_back(std::make_shared<Task>(Task{
            .taskId = int32_t(task.only_id()),
            .day = id,
            .type = Type(task.type()),
            .targetId = int32_t(task.target()),
            .contxt = int32_t(task.describe()),
            .activeReward = int32_t(task.active()),
            .needCount = int32_t(task.need_num()),
            .curCount = int32_t(task.progress()),
            .isRecieve = task.finish(),
        }));
    }
    return day;
}

void Load(const Get_activity_task_config_response& reply)
{
    Player& p = P();
    const Activity_task_background_config& about = reply.background();
    p.qitianleConfig = {
        .title_cn = about.title_cn(),
        .title_en = about.title_en(),
        .desc_cn = about.desc_cn(),
        .desc_en = about.desc_en(),
        .show_level = int32_t(about.show_level()),
        .participate_level = int32_t(about.participate_level()),
        .end_time = int64_t(about.end_time()),
    };
    const Activity_task_config& plan = reply.task();
    p.finalRewardNeedPoint = int32_t(plan.reward().need_activie_point());
    p.finalReward = CommonRewardData(plan.reward().reward());
    p.finalRewardRecieve = plan.reward().received();
    p.curScore = int32_t(plan.total_active_point());
    p.days.clear();
    for (const auto& day : plan.list()) p.days.push_back(Read(day, int32_t(p.days.size()) + 1));
    if (AnyReward()) p.canShowTipAnimation = true;
    for (const Day& day : p.days) {
        for (const auto& task : day.tasks) p.startStatisticsTime |= task->type == Type::Online10Min && !task->isRecieve;
    }
    QitianleModel::Event_EnteranceCanShow().Raise();
}

}  // namespace

// ---- tasks

Qitianle_TaskItemState Task::GetStateIndex() const
{
    using enum Qitianle_TaskItemState;
    if (isRecieve) return Recieve;
    if (curCount >= needCount) return UnRecieve;
    bool isElsewhere = type == Type::BuyEggs || (type >= Type::HandselAp && type <= Type::LockyDraw);
    return isElsewhere ? SkipUI : UnFinsh;
}

float Task::GetSliderValue() const { return IsFinish() ? 1 : float(curCount) / float(needCount); }

std::string Task::GetSliderValueText() const
{
    return Format("{0}/{1}", isRecieve ? needCount : std::min(curCount, needCount), needCount);
}

std::string Task::GetDesText() const
{
    if (type != Type::GetItem && type != Type::ClickItem) return L10NMgr::GetText(contxt, needCount);
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(targetId);
    return L10NMgr::GetText(contxt, row ? row->level : 0, row ? L10NMgr::GetText(row->name) : "", needCount);
}

// ---- days

Qitianle_RewardState Day::RewardState(const QitianleStageReward& stage) const
{
    using enum Qitianle_RewardState;
    return stage.isRecieve ? Recieve : activePoint >= stage.needActivePoint ? UnRecieve : Lock;
}

bool Day::HasReward() const
{
    auto isReached = [this](const auto& stage) { return RewardState(stage) == Qitianle_RewardState::UnRecieve; };
    auto isDone = [](const auto& task) { return task->GetStateIndex() == Qitianle_TaskItemState::UnRecieve; };
    return std::ranges::any_of(stageRewards, isReached) || std::ranges::any_of(tasks, isDone);
}

const std::vector<Day>& QitianleModel::DailyItemList() { return P().days; }

int32_t QitianleModel::CurDay()
{
    int32_t last = 0;
    for (const Day& day : P().days) {
        if (day.startTime <= TimerMgr::GetSeconds()) last = day.id;
    }
    return last;
}

void QitianleModel::SetSelectDay(int32_t day) { P().selectDay = day; }

const Day& QitianleModel::SelectedDay()
{
    static const Day none;
    const Day* day = FindDay(P().selectDay);
    return day ? *day : none;
}

std::vector<std::shared_ptr<const Task>> QitianleModel::TaskItemList()
{
    const Day& day = SelectedDay();
    std::vector<std::shared_ptr<const Task>> tasks(day.tasks.begin(), day.tasks.end());
    std::ranges::stable_sort(tasks, {}, [](const auto& task) {
        return task->isRecieve ? 2 : task->IsFinish() ? 0 : 1;
    });
    return tasks;
}

// ---- the event

const QitianleModel::QitianleBackGroundConfig& QitianleModel::QitianleConfig() { return P().qitianleConfig; }
bool QitianleModel::CanShowTipAnmation() { return P().canShowTipAnimation; }

void QitianleModel::RequestQitianleTaskData()
{
    Get_activity_task_event event;
    event.set_client_version(GameConfig::Get().Version);
    auto answered = [](const Get_activity_task_config_response& reply, Outcome outcome) {
        if (outcome == Outcome::Lost) return;
        if (reply.status() == GAME_COMMON_STATUS_SUCCESS) return Load(reply);
        // The server has no event, so the next one will be new to the player.
        for (std::string_view what : {FirstLogin, JoinTask}) Settings::Set(KeyOf(what), 0);
    };
    S().loading.Send(&S(), NetAPIDef::eCTS_GET_ACTIVITY_TASK_EVENT_DATA, &event, answered);
}

bool QitianleModel::IsOver() { return TimerMgr::GetSeconds() >= P().qitianleConfig.end_time; }

bool QitianleModel::IsShow() { return OnIsland() && !IsOver() && PlayerData::Level() >= P().qitianleConfig.show_level; }

bool QitianleModel::IsOpen()
{
    const Player& p = P();
    return !p.days.empty() && !IsOver() && PlayerData::Level() >= p.qitianleConfig.participate_level &&
           !MapMgr::IsMapInitialzeLoading();
}

void QitianleModel::CheckRewardRecieve()
{
    if (!IsOpen() || AnyReward()) return;
    P().canShowTipAnimation = false;
}

bool QitianleModel::RecordFirstTime(std::string_view what)
{
    if (Settings::GetInt(KeyOf(what))) return false;
    Settings::Set(KeyOf(what), 1);
    Settings::Save();
    return true;
}

// ---- progress of tasks

void QitianleModel::Update()
{
    // Without a connection the server would not hear that the ten minutes are over.
    if (!IsOpen() || !P().startStatisticsTime || !NetMgr::IsLoggedIn()) return;
    float seconds = Settings::GetFloat(onlineTime) + float(Time::Delta());
    bool isReached = seconds >= onlineGoal;
    Settings::Set(onlineTime, isReached ? 0 : seconds);
    if (!isReached) return;
    P().startStatisticsTime = false;  // until the event is loaded again
    Settings::Save();                 // otherwise the same ten minutes would count again after a crash
    UpdateTaskProGress(Type::Online10Min);
}

void QitianleModel::Hear(const Deed& deed)
{
    if (deed.what == Deed::Created && !InRaid()) UpdateTaskProGress(Type::GetItem, deed.id);
    if (deed.what == Deed::Tapped && !InRaid()) UpdateTaskProGress(Type::ClickItem, deed.id);
    if (deed.what == Deed::Harvested) UpdateTaskProGress(Type::Colect);
    if (deed.what == Deed::Merged) UpdateTaskProGress(Type::Merge);
    if (deed.what == Deed::ChapterWon) UpdateTaskProGress(Type::LevelFinish);
    if (deed.what == Deed::EggBought) UpdateTaskProGress(Type::BuyEggs);
    if (deed.what == Deed::VipShopRefreshed) UpdateTaskProGress(Type::RefreshVIPShop);
    if (deed.what == Deed::Donated) UpdateTaskProGress(Type::AllianceDonate);
    if (deed.what == Deed::BossAttacked) UpdateTaskProGress(Type::AttackAllianceBoss);
}

// The tasks are loaded after the island. A fight that was cut off is settled before that.
static Routine CountVictory(bool isCutOff)
{
    if (isCutOff) co_await Until(QitianleModel::IsOpen);
    QitianleModel::UpdateTaskProGress(Type::PlunderWin);
}

void QitianleModel::HearVerdict(const EndedFight& fight)
{
    if (fight.counts && fight.stars > 0) P().Run(CountVictory(fight.isCutOff));
}

// Reports one step of progress for every matching task. curCount rises only when the server confirms.
void QitianleModel::UpdateTaskProGress(Type type, int32_t targetId)
{
    if (!IsOpen()) return;
    int32_t last = CurDay();
    for (const Day& day : P().days) {
        if (day.id > last) break;
        for (const auto& task : day.tasks) {
            if (task->IsFinish() || task->type != type || task->targetId != targetId) continue;
            Update_activity_progress_event event;
            event.set_index(uint32_t(day.id - 1));
            event.set_only_id(uint32_t(task->taskId));
            event.set_progress(1);
            auto counted = [day = day.id, id = task->taskId](int32_t, const NetMgr::Message* message, bool) {
                const auto* reply = dynamic_cast<const Game_common_response*>(message);
                Task* counts = FindTask(day, id);
                if (!reply || !IsSuccess(*reply) || !counts) return;
                counts->curCount++;
                if (counts->IsFinish()) P().canShowTipAnimation = true;
                Event_UpdateTaskProgress().Raise();
            };
            NetMgr::Send(NetAPIDef::eCTS_UPDATE_ACTIVITY_TASK_PROGRESS, &event, Alive(&S(), counted));
        }
    }
}

// ---- points and claims

int32_t QitianleModel::CurScore() { return P().curScore; }
int32_t QitianleModel::FinalRewardNeedPoint() { return P().finalRewardNeedPoint; }
CommonRewardData QitianleModel::FinalReward() { return P().finalReward; }
bool QitianleModel::FinalRewardRecieve() { return P().finalRewardRecieve; }

void QitianleModel::RequestFinishTask(const Task& task, Answered answered)
{
    Finish_activity_task_event event;
    event.set_index(uint32_t(task.day - 1));
    event.set_only_id(uint32_t(task.taskId));
    auto heard = [id = task.taskId, day = task.day, points = task.activeReward, answered](
                     const Game_common_response& reply, Outcome) {
        if (!IsSuccess(reply)) return answered(false);
        Player& p = P();
        Note(SelfEvent::Qitianle_FinishTask, id);
        Note(SelfEvent::Qitianle_FinishTask_PlayerLevel, PlayerData::Level());
        if (Day* found = FindDay(day)) found->activePoint += points;
        if (Task* done = FindTask(day, id)) done->isRecieve = true;
        p.curScore += points;
        Note(SelfEvent::Qitianle_ActivePoint, p.curScore);
        Event_ScoreChange().Raise();
        answered(true);
    };
    bool isAsked = S().finishing[task.taskId].Send(&S(), NetAPIDef::eCTS_FINISH_ACTIVITY_TASK, &event, heard);
    if (!isAsked) answered(false);
}

void QitianleModel::RecieveStageReward(int32_t stage)
{
    const Day& selected = SelectedDay();
    if (stage < 1 || size_t(stage) > selected.stageRewards.size()) return;
    Get_activity_daily_reward event;
    event.set_index(uint32_t(selected.id - 1));
    event.set_stage_index(uint32_t(stage - 1));
    auto heard = [day = selected.id, stage, reward = selected.stageRewards[size_t(stage) - 1].reward](
                     const Game_common_response& reply, Outcome) {
        if (IsSuccess(reply)) {
            Note(SelfEvent::Qitianle_StageRewardRecieve, Format("{0}_{1}", stage, day));
            Day* now = FindDay(day);
            if (now && size_t(stage) <= now->stageRewards.size()) {
                now->stageRewards[size_t(stage) - 1].isRecieve = true;
            }
            ComUtil::AddPlayerData({reward}, {.isShown = true});
        }
        Event_StageTagetChange().Raise();
    };
    S().receivingStage[{selected.id, stage}].Send(&S(), NetAPIDef::eCTS_GET_ACTIVITY_TASK_DAILY_REWARD, &event, heard);
}

void QitianleModel::RequestRecieveFinalReward()
{
    Player& p = P();
    if (p.finalRewardRecieve) return;
    auto heard = [reward = p.finalReward](const Game_common_response& reply, Outcome) {
        P().finalRewardRecieve = IsSuccess(reply);
        if (P().finalRewardRecieve) {
            Note(SelfEvent::Qitianle_FinalRewardRecieve, Format("{0}_4", CurDay()));
            Note(SelfEvent::Qitianle_FinalRewardRecieveLevel, PlayerData::Level());
            ComUtil::AddPlayerData({reward}, {.isShown = true});
        }
        Event_FinalRewardRecieve().Raise();
    };
    // The reward counts as claimed while the answer is due.
    p.finalRewardRecieve = S().receivingLast.Send(&S(), NetAPIDef::eCTS_GET_ACTIVITY_TASK_REWARD, nullptr, heard);
    if (!p.finalRewardRecieve) Event_FinalRewardRecieve().Raise();
}
