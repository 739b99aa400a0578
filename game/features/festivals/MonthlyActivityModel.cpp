#include "game/features/festivals/MonthlyActivityModel.h"

#include <network.pb.h>

#include "engine/core/Date.h"
#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/festivals/ExchangeActivityModel.h"
#include "game/features/festivals/ExchangeItem.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/festivals/MonsterMergeActivityModel.h"
#include "game/features/festivals/MonthActivityOverUI.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/loot/LeafMgr.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/purse/ComUtil.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;
using Type = MonthlyActivityType;

namespace {

constexpr int32_t allowance = 70;  // seconds to wait before a request, because the server opens festivals a little late

struct State : Owner {
    InteractingStatus status = InteractingStatus::RequestingOpenData;
    Type latest = Type::MaojorFestival;  // of the latest open data
    bool waitTimeOver = false;           // the player has to be told of a festival as soon as it is on
    Request openData, baseData;
};
PerGame<State> S;

struct Player {
    Dict<Type, MonthlyActivityBaseData> allMonthActivityDic;
    std::optional<std::vector<ShowObjectData>> stageReward;
    std::optional<Type> told;  // the festival that the player has been told of
};
PerGame<Player, engine::Ends::WithPlayer> P;

void SetHaveFestivals(Type type, bool isOpen)
{
    P().allMonthActivityDic[type].isHaveFestivals = isOpen;
    MonthlyActivityModel::Event_MonthlyActivityStatueChange().Raise(type, isOpen);
}

void Stop(int32_t& timer)
{
    if (TimerMgr::IsTimerOpen(timer)) TimerMgr::CloseOneTimer(timer);
    timer = 0;
}

void CloseAll()
{
    P().told.reset();
    for (auto& [type, festival] : P().allMonthActivityDic) {
        festival.openLevel = 0;
        Stop(festival.waitTimer);
        Stop(festival.lifeTimer);
        SetHaveFestivals(type, false);
    }
}

std::optional<Type> WhatIsOn()
{
    for (const auto& [type, festival] : P().allMonthActivityDic) {
        if (festival.isHaveFestivals) return type;
    }
    return {};
}

// Whether the player has yet to be told of the festival that is on. Each is announced once, even when the game is
// loaded anew after a break.
bool IsNews() { return P().told != WhatIsOn(); }

void Announce()
{
    P().told = WhatIsOn();
    UIMgr::ShowUI(UIDef::InGameMajorFestivalsAccouncementUI);
}

void AskWhatIsOn();

void MonthlyActivityStart(Type type)
{
    Debug::Log("计时器回调了");
    S().waitTimeOver = true;
    if (auto* festival = P().allMonthActivityDic.Find(type)) festival->requesting = true;
    AskWhatIsOn();
}

void LogStart(int64_t start, int64_t now)
{
    Debug::Log("TimerMgr", Format("活动开启时间戳：{0}", start));
    constexpr std::pair<const char*, bool> clocks[] = {
        {"活动将于客户端时间：{0}开启，当前客户端时间是：{1}，还有：{2}，加上70秒延迟：{3}", true},
        {"活动将于服务器时间：{0}开启，当前服务器时间是：{1}，还有：{2}，加上70秒延迟：{3}", false}};
    for (auto [line, isLocal] : clocks) {
        auto date = [zone = isLocal ? Time::ZoneMinutes() : 0](int64_t seconds) {
            return engine::FormatDate("yyyy-MM-dd HH:mm:ss", seconds * 1000, zone);
        };
        Debug::Log("TimerMgr", Format(line, date(start), date(now), SharedTexts::GetShieldTimeStr(double(start - now)),
                                      SharedTexts::GetShieldTimeStr(double(start - now + allowance))));
    }
}

// Waits for the start of a festival, and a little longer, because the server opens it late.
void OpenWaitTimer(Type type, int64_t start)
{
    const int64_t now = TimerMgr::GetSeconds(), wait = std::max<int64_t>(start - now, 0) + allowance;
    LogStart(start, now);
    if (now > start) {
        Debug::LogFormat("<color=#C78716FF>未开启但发送的时间已经到开启时间了</color>:{0}", now - start);
    } else {
        Debug::LogFormat("活动开始进入预热状态  服务器开始时间：{0}本地时间服务器时间戳：{1}", start, now);
        Debug::LogFormat("活动预热剩余时间:<color=#C78716FF>{0}</color>", wait);
    }
    P().allMonthActivityDic[type].waitTimer =
        TimerMgr::OpenOneTimerWithMillisecond(wait * 1000, Alive(&S(), [type] { MonthlyActivityStart(type); }));
}

// Passes the base data to the festival's model. Its rewards came with the open data, so they are copied from there.
void HandOver(Type type, Response_large_festival_event_data reply)
{
    const MonthlyActivityBaseData& festival = P().allMonthActivityDic[type];
    switch (type) {
        case Type::MaojorFestival:
            return MajorFestivalsModel::RequestCallBack(reply);
        case Type::Exchange: {
            Festival_exchange_data& exchange = *reply.mutable_data()->mutable_exchange();
            *exchange.mutable_task_reward_config() = festival.config->exchange().task_reward_config();
            *exchange.mutable_score_reward_config() = festival.config->exchange().score_reward_config();
            return ExchangeActivityModel::IntializeGameData(reply.data());
        }
        case Type::Task: {
            Festival_merge_data& merge = *reply.mutable_data()->mutable_merge();
            *merge.mutable_rand_item() = festival.config->merge().rand_item();
            merge.set_reward_id(festival.config->merge().reward_id());
            return MonsterMergeActivityModel::RequestCallBack(reply.data());
        }
    }
}

// Takes the reply with the base data.
void RequestCallBack(const Response_large_festival_event_data& reply, Outcome outcome)
{
    State& s = S();
    for (auto& [type, festival] : P().allMonthActivityDic) festival.requesting = false;
    if (outcome != Outcome::Yes) {
        s.status = InteractingStatus::RequestBaseDataFailed;
        return;
    }
    const Festival_open_data& open = reply.data().open_data();
    auto type = Type(open.type());
    const MonthlyActivityBaseData* festival = P().allMonthActivityDic.Find(type);
    if (!festival || !festival->config) {  // an earlier reply, which lists the open festivals, lacks this one
        return Debug::LogErrorFormat("请求活动消息头 type:{0}与获取的单个活动消息类型不匹配 type：{1}",
                                     int32_t(s.latest), int32_t(type));
    }
    MonthlyActivityModel::OpenTime(type, open.end_time());
    HandOver(type, reply);
    MonthlyActivityModel::AnnounceWhatBegan();
    s.status = InteractingStatus::RequestBaseDataSuccess;
    ExchangeItem::RefreshAllActivityItem();
}

// Takes the reply with the open data, despite its name.
void RequestBaseCallBack(const Get_festival_open_data_response& reply, Outcome outcome)
{
    State& s = S();
    bool isOpen = reply.status() == LARGE_FESTIVAL_EVENT_STATUS_SUCCESS;
    bool isKnown = isOpen || reply.status() == LARGE_FESTIVAL_EVENT_STATUS_UNOPEND;
    // After any other answer the stalls of the Market of Wishes stay on the island.
    if (outcome != Outcome::Yes || !isKnown) {
        s.status = InteractingStatus::RequestOpenDataFailed;
        return;
    }
    s.status = InteractingStatus::RequestOpenDataSuccess;
    const Festival_Data& data = reply.data();
    auto type = Type(data.festival_type());
    bool isOn = isOpen && data.status();
    std::optional<Type> before = WhatIsOn();
    bool isOver = before && (!isOn || before != type);
    if (isOver && InFestival()) {
        MonthlyActivityModel::CloseAllActivityAction(*before);
    } else if (isOver || !before) {
        if (!isOn) {  // no request for base data will follow
            for (auto& [waiting, festival] : P().allMonthActivityDic) festival.requesting = false;
        }
        CloseAll();  // even if none was on, because the timer of an announced festival may still run
        if (isOver) MonthlyActivityModel::Event_MonthlyActivityOver().Raise(*before);
    }
    if (!reply.has_data()) {
        Debug::Log("活动未开启");
        return ExchangeItem::RefreshAllActivityItem();
    }

    s.latest = type;
    auto level = int32_t(data.level());
    bool isReached = PlayerData::Level() >= level;
    if (isOn) {
        MonthlyActivityBaseData& festival = P().allMonthActivityDic[type];
        festival.openLevel = level;
        festival.config = std::make_shared<const Festival_Data>(data);
        if (!isReached) {
            // Otherwise the festival would be announced as soon as the player reaches its level, in the middle of the
            // merge that brings this level.
            s.waitTimeOver = false;
            return;
        }
        s.status = InteractingStatus::RequestingBaseData;
        s.baseData.Send(&s, NetAPIDef::eCTS_GET_LARGE_FESTIVAL_EVENT_DATA, nullptr, RequestCallBack);
    } else if (!isOpen && isReached) {  // the reply announces the next festival
        SetHaveFestivals(type, false);
        OpenWaitTimer(type, int64_t(data.start_time()));
    }
}

// Asks the server which festival is on. The answer starts the timers again; until then, and after a request that has
// failed, no festival begins or ends. But a player on a festival's island has to hear of its end in any case, because
// nothing that he does there counts afterwards.
void AskWhatIsOn()
{
    S().status = InteractingStatus::RequestingOpenData;
    for (auto& [type, festival] : P().allMonthActivityDic) {
        Stop(festival.waitTimer);
        if (!InFestival()) Stop(festival.lifeTimer);
    }
    S().openData.Send(&S(), NetAPIDef::eCTS_EVENT_GET_OPEN_DATA, nullptr, RequestBaseCallBack);
    for (const auto& [type, festival] : P().allMonthActivityDic)
        MonthlyActivityModel::Event_MonthlyActivityStatueChange().Raise(type, false);
}

// Some festivals open when the player reaches a certain level.
void LevelChanged(int32_t level)
{
    for (const auto& [type, festival] : P().allMonthActivityDic) {
        if (festival.openLevel == level) return AskWhatIsOn();
    }
}

struct Notice {
    int32_t title = 0, content = 0;  // texts
};
Notice NoticeOfEnd(Type type)
{
    constexpr int32_t festivalIsOver = 31200044, thankYouForTheLights = 31200045, marketIsClosing = 31700015;
    switch (type) {
        case Type::MaojorFestival:
            return {festivalIsOver, thankYouForTheLights};
        case Type::Exchange:
            return {marketIsClosing, Words::NeighboursLeave};
        case Type::Task:
            return {Words::SchoolIsOver, Words::SchoolIsOverText};
    }
    return {};
}

// The server has refused something, because the festival is over.
void ServerReplyActivityIsOver(int32_t, const NetMgr::Message*, bool)
{
    std::optional<Type> over = WhatIsOn();
    if (!over) return;
    MonthlyActivityModel::CloseAllActivityAction(*over);
    AskWhatIsOn();
}

void GiveStageReward(int32_t, const NetMgr::Message* message, bool)
{
    const CommonRewardData reward(static_cast<const GameProto::Common_item&>(*message));
    P().stageReward = ShowObjectData::ConverFromCommonRewardData({reward});
    ComUtil::AddPlayerData({reward});
}

}  // namespace

// No festival counts as open while the server is being asked, and after a request that failed.
static bool IsSuspended()
{
    using enum InteractingStatus;
    const InteractingStatus status = S().status;
    return MonthlyActivityModel::IsLoading() || status == RequestOpenDataFailed || status == RequestBaseDataFailed;
}

static int32_t SecondsLeft(int32_t timer)
{
    return TimerMgr::IsTimerOpen(timer) ? TimerMgr::GetRemainTimeToInt(timer) : 0;
}
int32_t MonthlyActivityBaseData::GetRemainTime() const { return SecondsLeft(lifeTimer); }
int32_t MonthlyActivityBaseData::GetWaitRemainTime() const { return SecondsLeft(waitTimer); }

void MonthlyActivityModel::LoadGameDataFromServer()
{
    S().CancelAll();
    S().openData.Forget();
    S().baseData.Forget();
    S().waitTimeOver = TutorialModel::IsTutorialComplete(TutorialSection::Save);
    PlayerData::Event_LevelChanged().Add(&S(), LevelChanged);
    WorldWarMgr::Event_Recovered().Add(&S(), AnnounceWhatBegan);  // during a fight it could not be announced
    NetMgr::RegisterServerPushMessage(NetAPIDef::eSTC_EVENT_NOT_OPEN, ServerReplyActivityIsOver);
    NetMgr::RegisterServerPushMessage(NetAPIDef::eSTC_NOTIFY_LOTTER_STAGE_REWARD, GiveStageReward);
    AskWhatIsOn();
}

void MonthlyActivityModel::AgainRequestServerGameData() { AskWhatIsOn(); }

bool MonthlyActivityModel::GetState(Type type)
{
    const MonthlyActivityBaseData* festival = Find(type);
    return festival && festival->isHaveFestivals && !IsSuspended();
}

bool MonthlyActivityModel::IsLoading() { return S().openData.IsUnderWay() || S().baseData.IsUnderWay(); }

bool MonthlyActivityModel::IsKnown()
{
    using enum InteractingStatus;
    return S().status == RequestOpenDataSuccess || S().status == RequestBaseDataSuccess;
}

bool MonthlyActivityModel::HaveActivityIsOpen() { return WhatIsOn() && !IsSuspended(); }

const MonthlyActivityBaseData* MonthlyActivityModel::Find(Type type) { return P().allMonthActivityDic.Find(type); }

int32_t MonthlyActivityModel::GetAcitivtyOverSec()
{
    int32_t seconds = 0;
    for (const auto& [type, festival] : P().allMonthActivityDic) {
        if (festival.GetRemainTime() > 0) seconds = festival.GetRemainTime();
    }
    return seconds;
}

InteractingStatus MonthlyActivityModel::CurrentStatus() { return S().status; }

void MonthlyActivityModel::SetRedMount(Type type, int32_t count)
{
    if (auto* festival = P().allMonthActivityDic.Find(type)) festival->redMount = count;
}

void MonthlyActivityModel::AnnounceWhatBegan()
{
    if (!HaveActivityIsOpen() || !OnIsland() || WorldWarMgr::IsOpen() || MapMgr::IsMapInitialzeLoading()) return;
    if (std::exchange(S().waitTimeOver, false) && IsNews()) Announce();
}

void MonthlyActivityModel::OpenTime(Type type, uint64_t end)
{
    auto* festival = P().allMonthActivityDic.Find(type);
    if (!festival) return;
    Stop(festival->lifeTimer);
    // The answer may come after the end. No timer can run for 0 ms, and without one the festival would never end.
    int64_t left = std::max<int64_t>(int64_t(end) * 1000 - TimerMgr::GetMillisecond(), 1);
    // Without Alive, because the festival also has to end when the request after a break has failed.
    festival->lifeTimer = TimerMgr::OpenOneTimerWithMillisecond(left, [type] { CloseAllActivityAction(type); });
    Debug::LogFormat("<color=#C78716FF>活动开启了剩余时间</color>:{0}",
                     SharedTexts::GetShieldTimeStr(double(left) / 1000));
    SetHaveFestivals(type, true);
}

void MonthlyActivityModel::CloseAllActivityAction(Type type)
{
    CloseAll();
    P().allMonthActivityDic.Clear();
    for (std::string_view screen : {UIDef::MainUI, UIDef::MajorFestivalsUI}) {
        if (UIMgr::IsOpen(screen) && !WorldWarMgr::IsOpen()) UIMgr::BackwardToUI(screen);
    }
    if (InFestival()) LeafMgr::RemoveWindGameData();
    Event_MonthlyActivityOver().Raise(type);
    GameState mode = GlobalVariable::GameState();
    if (mode != GameState::MainSceneMode && mode != GameState::EventTemplate) return;
    auto* panel = UIMgr::ShowUI<MonthActivityOverUI>(UIDef::MonthActivityOverUI);
    if (!panel) return;
    Notice words = NoticeOfEnd(type);
    panel->SetEventTemplateOverDetail(words.title ? L10NMgr::GetText(words.title) : "",
                                      words.content ? L10NMgr::GetText(words.content) : "",
                                      [type] { Event_ClickActivityOverButton().Raise(type); });
}

std::optional<std::vector<ShowObjectData>> MonthlyActivityModel::TakeStageReward()
{
    return std::exchange(P().stageReward, {});
}
