#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "game/purse/CommonRewardData.h"

namespace GameProto {
class Response_get_check_activity;
class Sign_in_common_data;
}  // namespace GameProto

enum class RewardStatus { CannotReceive, Countdown, CanReceive, Received };

// One of a newcomer's days.
struct NoviceWelfareGameData {
    int32_t index = 0;
    int32_t vipScore = 0;
    int32_t diamond = 0;  // that it puts into the bank
    CommonRewardData reward;
    RewardStatus status = RewardStatus::CannotReceive;
};

// A day of the calendar.
struct DailyCheckGameData {
    int32_t index = 0;
    std::vector<CommonRewardData> rewardList;
    bool isWeekendDay = false;
    bool isReceived = false;
};

// What a number of days brings.
class CheckStageGameData {
public:
    CheckStageGameData(int32_t index, const GameProto::Sign_in_common_data& data, int32_t days);

    int32_t Index() const { return index; }
    int32_t Day() const { return day; }  // how many it takes
    const std::vector<CommonRewardData>& Reward() const { return rewardList; }
    RewardStatus Status() const { return status; }
    void SetStatus(RewardStatus value);  // never back to an earlier one

    engine::Event<> Event_OnRewardStatusChanged;

private:
    int32_t index, day;
    RewardStatus status;
    std::vector<CommonRewardData> rewardList;
};

// What players get for coming back: presents for a newcomer's first days, then a calendar of check-ins, with more for
// every few of them. The server says which of the two it is and what is in it, and is asked anew at each midnight.
class CheckActivityModel {
public:
    static void Requset_CheckActivityData();
    static void InitializeGameData(const GameProto::Response_get_check_activity& data);
    static void RefreshCheckStageData(const GameProto::Response_get_check_activity& data);  // the stages alone
    static engine::Event<>& Event_LoadGameDataOver();
    static int32_t RefreshTimer();  // runs until midnight

    static const std::vector<std::shared_ptr<NoviceWelfareGameData>>& NoviceList();
    // In weeks from Monday on: the first ones are null when it begins on another day.
    static const std::vector<std::shared_ptr<DailyCheckGameData>>& DailyCheckList();
    static const std::vector<std::shared_ptr<CheckStageGameData>>& CheckStageList();

    static bool IsNovice();
    static int32_t NoviceBank();  // diamonds, paid out on the last day
    static int32_t SupplementCount();
    static int32_t CumulativeCheckDays();
    static int32_t CurrentCheckIndex();     // today
    static int32_t CheckableRewardCount();  // that can be taken now
    static engine::Event<>& Event_CheckableRewardCountChanged();

    static bool JudgeCanCheck();  // today
    static bool JudgeCanSupplement();
    static bool JudgeHaveSupplementDay();
    static int32_t GetSupplementDay();          // the first that was missed, -1 for none
    static int32_t GetCurrentCheckItemIndex();  // today's place in the calendar, -1 for none
    static std::vector<int32_t> GetNoviceCanReceiveIndex();
    static bool NoviceLastDay();  // it is today
    static bool JudgeCanReceiveNoviceWelfare();

    // These give the player what is due once the server agrees, and then say what it was. A day before today uses up
    // one of the days that can be made up.
    using Received = std::function<void(const std::vector<CommonRewardData>&)>;
    static void DailyCheck(int32_t day, const Received& received = {});
    static void ReceiveCheckStageReward(int32_t stage, const Received& received = {});
    static void ReceiveNoviceWelfare(const Received& received = {});  // of all days so far
};
