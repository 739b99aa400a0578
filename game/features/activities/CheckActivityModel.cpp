#include "game/features/activities/CheckActivityModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/core/TimerMgr.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/ShowObjectData.h"
#include "game/purse/ComUtil.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;
using Rewards = std::vector<CommonRewardData>;
template <class T>
using Records = std::vector<std::shared_ptr<T>>;

namespace {

constexpr int32_t secondsOfDay = 86400;

struct State : Owner {
    int32_t refreshTimer = 0;
    Request request{CheckActivityModel::Requset_CheckActivityData};
    std::map<CHECK_REWARD_TYPE, Claim> claims;  // today's check-in and the catch-ups share one
};
PerGame<State> S;

struct Player {
    Records<NoviceWelfareGameData> noviceList;
    Records<DailyCheckGameData> dailyCheckList;
    Records<CheckStageGameData> checkStageList;
    int32_t noviceBank = 0, supplementCount = 0, cumulativeCheckDays = 0, currentCheckIndex = 0, latestCheckIn = 0,
            checkableRewardCount = 0;
    bool isNovice = false;
};
PerGame<Player, engine::Ends::WithPlayer> P;

Rewards RewardsOf(const Sign_in_common_data& entry) { return {entry.reward().begin(), entry.reward().end()}; }

// The index of today, from 0, in a plan of `days` days. `end` is the last second of the last day.
int32_t Today(int32_t days, uint64_t end)
{
    return days - 1 - int32_t((int64_t(end) - TimerMgr::GetSeconds()) / secondsOfDay);
}

void LoadNoviceDays(const Response_get_check_activity& data)
{
    Player& p = P();
    const Novice_welfare_data& welfare = data.novice_welfare();
    if (TimerMgr::GetSeconds() >= int64_t(welfare.timestamp())) {
        return Debug::LogError("超过了新手的七天，服务器还下发新手奖励，错误");
    }
    p.isNovice = true;
    p.noviceBank = int32_t(data.novice_bank());
    p.currentCheckIndex = Today(welfare.reward_list_size(), welfare.timestamp());
    for (int32_t i = 0; i < welfare.reward_list_size(); i++) {
        NoviceWelfareGameData day{.index = i};
        if (i < welfare.bank_list_size()) {
            day.vipScore = int32_t(welfare.bank_list(i).vip_score());
            day.diamond = int32_t(welfare.bank_list(i).diamond());
        }
        Rewards rewards = RewardsOf(welfare.reward_list(i));
        if (!rewards.empty()) day.reward = rewards.back();  // each day has only one
        day.status = welfare.reward_list(i).receive_flag() ? RewardStatus::Received
                     : i > p.currentCheckIndex             ? RewardStatus::CannotReceive
                                                           : RewardStatus::CanReceive;
        p.noviceList.push_back(std::make_shared<NoviceWelfareGameData>(std::move(day)));
    }
}

void LoadCalendar(const Daily_check_data& calendar)
{
    Player& p = P();
    p.supplementCount = int32_t(calendar.supplement_count());
    int32_t weekday = std::clamp(int32_t(calendar.day_of_week()), 1, 7) - 1;  // 0: Monday
    p.dailyCheckList.resize(size_t(weekday));
    for (int32_t i = 0; i < calendar.reward_list_size(); i++) {
        const Sign_in_common_data& entry = calendar.reward_list(i);
        p.dailyCheckList.push_back(std::make_shared<DailyCheckGameData>(DailyCheckGameData{
            .index = i,
            .rewardList = RewardsOf(entry),
            .isWeekendDay = (weekday + i) % 7 >= 5,
            .isReceived = entry.receive_flag(),
        }));
    }
    p.currentCheckIndex = Today(calendar.reward_list_size(), calendar.timestamp());
}

void LoadStages(const Daily_check_stage_data& stages)
{
    Player& p = P();
    p.cumulativeCheckDays = int32_t(stages.grand_total());
    for (const Sign_in_common_data& entry : stages.reward_list()) {
        auto index = int32_t(p.checkStageList.size());
        p.checkStageList.push_back(std::make_shared<CheckStageGameData>(index, entry, p.cumulativeCheckDays));
    }
}

std::shared_ptr<DailyCheckGameData> DayAt(int32_t index)
{
    for (const auto& day : P().dailyCheckList) {
        if (day && day->index == index) return day;
    }
    return nullptr;
}

void RefreshCheckableRewardCount()
{
    Player& p = P();
    auto isDue = [](const auto& record) { return record->status == RewardStatus::CanReceive; };
    auto isReached = [](const auto& stage) { return stage->Status() == RewardStatus::CanReceive; };
    auto count = int32_t(std::ranges::count_if(p.noviceList, isDue) + CheckActivityModel::JudgeCanCheck() +
                         std::ranges::count_if(p.checkStageList, isReached));
    if (std::exchange(p.checkableRewardCount, count) != count)
        CheckActivityModel::Event_CheckableRewardCountChanged().Raise();
}

void ChangeCumulativeCheckDays()
{
    Player& p = P();
    p.cumulativeCheckDays++;
    for (const auto& stage : p.checkStageList) {
        bool isReached = stage->Day() <= p.cumulativeCheckDays;
        if (isReached && stage->Status() == RewardStatus::CannotReceive) stage->SetStatus(RewardStatus::CanReceive);
    }
}

// Requests new stages once the player has more check-ins than the last stage needs.
void AskForStages()
{
    Player& p = P();
    if (p.checkStageList.empty() || p.cumulativeCheckDays <= p.checkStageList.back()->Day()) return;
    S().request.Send(&S(), NetAPIDef::eCTS_GET_SIGNIN_DATA, nullptr,
                     [](const Response_get_check_activity& reply, Outcome outcome) {
                         if (outcome == Outcome::Yes) CheckActivityModel::RefreshCheckStageData(reply);
                     });
}

// Asks the server for rewards. take() gives them to the player and returns them.
template <class Reply, class Event, class F>
void Ask(Claim& claim, int32_t cmd, const Event& event, F take, const CheckActivityModel::Received& received)
{
    claim.Send(&S(), cmd, &event, [=](const Reply& reply, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        const Rewards rewards = take(reply);
        RefreshCheckableRewardCount();
        if (received) received(rewards);
    });
}

// Objects among the rewards come in a loot ball. The request carries the ball, so that the server has the same one. If
// all rewards are currencies, that ball is empty.
// `mark` gets the index of the day or stage that the server has booked.
void Receive(CHECK_REWARD_TYPE type, int32_t index, const Rewards& rewards, std::function<void(int32_t)> mark,
             const CheckActivityModel::Received& received)
{
    Recive_check_reward_event event;
    event.set_type(type);
    event.add_id_list(uint32_t(index));
    *event.mutable_add_floating() =
        DataConvert::LootBallOf(rewards).value_or(DataConvert::GetMapObjectData(TrophyBallMgr::trophyBallID[0]));
    auto take = [index, rewards, mark = std::move(mark)](const Response_check_reward& reply) {
        mark(reply.index_size() > 0 ? int32_t(reply.index(0)) : index);
        ComUtil::AddPlayerData(rewards, {.place = TrophyBallMgr::INIT_POS});
        return rewards;
    };
    const auto kind = type == CHECK_REWARD_TYPE_SUPPLEMENT_CHECK ? CHECK_REWARD_TYPE_DAILY_CHECK : type;
    Ask<Response_check_reward>(S().claims[kind], NetAPIDef::eCTS_ACT_SIGNIN_DATA, event, take, received);
}

}  // namespace

CheckStageGameData::CheckStageGameData(int32_t index, const Sign_in_common_data& data, int32_t days)
    : index(index), day(int32_t(data.count())), rewardList(RewardsOf(data))
{
    status = days < day            ? RewardStatus::CannotReceive
             : data.receive_flag() ? RewardStatus::Received
                                   : RewardStatus::CanReceive;
}

void CheckStageGameData::SetStatus(RewardStatus value)
{
    if (value < status) return Debug::LogError("错误，签到阶段性奖励状态回退");
    status = value;
    Event_OnRewardStatusChanged.Raise();
}

// ---- from the server

void CheckActivityModel::Requset_CheckActivityData()
{
    constexpr int64_t day = int64_t(secondsOfDay) * 1000;
    constexpr int64_t serverFirst = 5000;  // a delay, so that the new day has begun at the server too
    Player& p = P();
    if (TimerMgr::IsTimerOpen(S().refreshTimer)) TimerMgr::CloseOneTimer(S().refreshTimer);
    S().refreshTimer = TimerMgr::OpenOneTimerWithMillisecond(day - TimerMgr::GetMillisecond() % day + serverFirst,
                                                             [] { Event_DayBegan().Raise(); });

    // The lists stay empty until the reply comes, because it would list a reward that was claimed meanwhile as
    // unclaimed.
    p.noviceList.clear();
    p.dailyCheckList.clear();
    p.checkStageList.clear();
    auto answered = [](const Response_get_check_activity& reply, Outcome outcome) {
        if (outcome == Outcome::Yes) InitializeGameData(reply);
    };
    S().request.Forget();  // an earlier request may still be under way that asks only for the stages
    S().request.Send(&S(), NetAPIDef::eCTS_GET_SIGNIN_DATA, nullptr, answered);
}

void CheckActivityModel::InitializeGameData(const Response_get_check_activity& data)
{
    Player& p = P();
    p.noviceList.clear();
    p.dailyCheckList.clear();
    p.checkStageList.clear();
    p.isNovice = false;
    p.noviceBank = 0;
    if (data.has_daily_check()) {
        LoadCalendar(data.daily_check());
    } else if (data.has_novice_welfare()) {
        LoadNoviceDays(data);
    }
    if (data.has_daily_check_stage()) LoadStages(data.daily_check_stage());
    RefreshCheckableRewardCount();
    Event_LoadGameDataOver().Raise();
}

void CheckActivityModel::RefreshCheckStageData(const Response_get_check_activity& data)
{
    P().checkStageList.clear();
    if (data.has_daily_check_stage()) LoadStages(data.daily_check_stage());
    RefreshCheckableRewardCount();
    Event_LoadGameDataOver().Raise();
}

int32_t CheckActivityModel::RefreshTimer() { return S().refreshTimer; }

const Records<NoviceWelfareGameData>& CheckActivityModel::NoviceList() { return P().noviceList; }
const Records<DailyCheckGameData>& CheckActivityModel::DailyCheckList() { return P().dailyCheckList; }
const Records<CheckStageGameData>& CheckActivityModel::CheckStageList() { return P().checkStageList; }

// ---- what can be taken

bool CheckActivityModel::IsNovice() { return P().isNovice; }
int32_t CheckActivityModel::NoviceBank() { return P().noviceBank; }
int32_t CheckActivityModel::SupplementCount() { return P().supplementCount; }
int32_t CheckActivityModel::CumulativeCheckDays() { return P().cumulativeCheckDays; }
int32_t CheckActivityModel::CurrentCheckIndex() { return P().currentCheckIndex; }
int32_t CheckActivityModel::LatestCheckIn() { return P().latestCheckIn; }
int32_t CheckActivityModel::CheckableRewardCount() { return P().checkableRewardCount; }

void CheckActivityModel::ShowWelcomeGifts(int32_t newLevel)
{
    constexpr int32_t welcomeLevel = 10;
    constexpr TutorialSection raidLessons[] = {TutorialSection::UnlockingPlunder, TutorialSection::PlunderFighting,
                                               TutorialSection::PlunderWin, TutorialSection::PlunderFail};
    if (newLevel != welcomeLevel || !IsNovice()) return;
    bool isFree = std::ranges::none_of(raidLessons, TutorialModel::IsTutorialUnlockAndNotComplete);
    if (isFree && JudgeCanReceiveNoviceWelfare()) UIMgr::ShowUI(UIDef::NoviceWelfareUI);
}

bool CheckActivityModel::JudgeCanCheck()
{
    auto today = DayAt(CurrentCheckIndex());
    return today && !today->isReceived;
}

bool CheckActivityModel::JudgeCanSupplement() { return SupplementCount() > 0; }
bool CheckActivityModel::JudgeHaveSupplementDay() { return GetSupplementDay() >= 0; }

int32_t CheckActivityModel::GetSupplementDay()
{
    for (const auto& day : DailyCheckList()) {
        if (day && day->index < CurrentCheckIndex() && !day->isReceived) return day->index;
    }
    return -1;
}

int32_t CheckActivityModel::GetCurrentCheckItemIndex()
{
    const auto& days = DailyCheckList();
    auto today = std::ranges::find_if(days, [](const auto& day) { return day && day->index == CurrentCheckIndex(); });
    return today == days.end() ? -1 : int32_t(today - days.begin());
}

std::vector<int32_t> CheckActivityModel::GetNoviceCanReceiveIndex()
{
    std::vector<int32_t> days;
    for (const auto& day : NoviceList()) {
        if (day->status == RewardStatus::CanReceive) days.push_back(day->index);
    }
    return days;
}

bool CheckActivityModel::NoviceLastDay()
{
    return !NoviceList().empty() && CurrentCheckIndex() == NoviceList().back()->index;
}

bool CheckActivityModel::JudgeCanReceiveNoviceWelfare()
{
    return std::ranges::any_of(NoviceList(), [](const auto& day) {
        return day->index == CurrentCheckIndex() && day->status == RewardStatus::CanReceive;
    });
}

// ---- taking rewards

void CheckActivityModel::DailyCheck(int32_t index, const Received& received)
{
    const Player& p = P();
    auto day = DayAt(index);
    bool isLate = index < p.currentCheckIndex;
    if (!day || day->isReceived || index > p.currentCheckIndex || (isLate && !JudgeCanSupplement())) return;
    auto mark = [day, isLate](int32_t booked) {
        auto marked = DayAt(booked);
        if (!marked) marked = day;  // else the player could take the present again and again
        marked->isReceived = true;
        P().latestCheckIn = marked->index;
        if (isLate) P().supplementCount--;
        ChangeCumulativeCheckDays();
        AskForStages();
    };
    Receive(isLate ? CHECK_REWARD_TYPE_SUPPLEMENT_CHECK : CHECK_REWARD_TYPE_DAILY_CHECK, index, day->rewardList, mark,
            received);
}

void CheckActivityModel::ReceiveCheckStageReward(int32_t index, const Received& received)
{
    const auto& stages = CheckStageList();
    if (index < 0 || size_t(index) >= stages.size()) return;
    auto stage = stages[size_t(index)];
    if (stage->Status() != RewardStatus::CanReceive) return;
    auto mark = [day = stage->Day()](int32_t) {  // the stages may have been loaded anew meanwhile
        auto taken = std::ranges::find(CheckStageList(), day, &CheckStageGameData::Day);
        if (taken != CheckStageList().end()) (*taken)->SetStatus(RewardStatus::Received);
    };
    Receive(CHECK_REWARD_TYPE_COUNT_STAGE_REWARD, index, stage->Reward(), mark, received);
}

void CheckActivityModel::ReceiveNoviceWelfare(const Received& received)
{
    if (!JudgeCanReceiveNoviceWelfare()) return;
    const bool isLast = NoviceLastDay();
    Novice_reward_request event;
    event.set_get_bank_flag(isLast);
    Records<NoviceWelfareGameData> days;
    for (int32_t index : GetNoviceCanReceiveIndex()) {
        event.add_id_list(uint32_t(index));
        days.push_back(NoviceList()[size_t(index)]);
    }
    auto take = [days, isLast](const Novice_reward_response& reply) {
        for (const auto& day : days) day->status = RewardStatus::Received;
        const auto vipScore = int32_t(reply.vip_score()), bank = int32_t(reply.all_bank_diamond());
        P().noviceBank = isLast ? 0 : bank;
        ComUtil::ShowPlaceOf(TrophyBallMgr::BringHome(reply.floating()));
        Rewards currencies, rewards;
        if (vipScore > 0) currencies.emplace_back(DirectModificationDataID::VIPExp, vipScore);
        if (isLast && bank > 0) currencies.emplace_back(DirectModificationDataID::Gem, bank);
        ComUtil::AddPlayerData(currencies);
        for (const ShowObjectData& present : DataConvert::GetShowDataFromTrophyBall(reply.floating())) {
            rewards.emplace_back(present.id, present.count);
        }
        std::ranges::copy(currencies, std::back_inserter(rewards));
        return rewards;
    };
    Ask<Novice_reward_response>(S().claims[CHECK_REWARD_TYPE_NOVICE_WELFARE], NetAPIDef::eCTS_GET_NOVICE_REWARD, event,
                                take, received);
}
