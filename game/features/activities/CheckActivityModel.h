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

// One of the days on which new players get a welcome gift.
struct NoviceWelfareGameData {
    int32_t index = 0;
    int32_t vipScore = 0;
    int32_t diamond = 0;  // gems that the day puts into the piggy bank
    CommonRewardData reward;
    RewardStatus status = RewardStatus::CannotReceive;
};

// A day of the check-in calendar.
struct DailyCheckGameData {
    int32_t index = 0;
    std::vector<CommonRewardData> rewardList;
    bool isWeekendDay = false;
    bool isReceived = false;
};

// A stage: the present for a number of check-ins.
class CheckStageGameData {
public:
    CheckStageGameData(int32_t index, const GameProto::Sign_in_common_data& data, int32_t days);

    int32_t Index() const { return index; }
    int32_t Day() const { return day; }  // how many check-ins it takes
    const std::vector<CommonRewardData>& Reward() const { return rewardList; }
    RewardStatus Status() const { return status; }
    void SetStatus(RewardStatus value);  // refuses to go back to an earlier status

    engine::Event<> Event_OnRewardStatusChanged;

private:
    int32_t index, day;
    RewardStatus status;
    std::vector<CommonRewardData> rewardList;
};

// What players get for coming back every day. New players get welcome gifts on their first days. Later there is a
// calendar of check-ins, with a further present (a stage) after some of them. The server decides which of the two the
// player has and what is in it. It is asked again just after each midnight of its clock.
class CheckActivityModel {
public:
    static void Requset_CheckActivityData();
    static void InitializeGameData(const GameProto::Response_get_check_activity& data);
    static void RefreshCheckStageData(const GameProto::Response_get_check_activity& data);  // replaces only the stages
    static inline engine::GameEvent<> Event_DayBegan;  // at midnight, by the server's clock
    static inline engine::GameEvent<> Event_LoadGameDataOver;
    static int32_t RefreshTimer();  // id of the timer that runs until the request after midnight

    static const std::vector<std::shared_ptr<NoviceWelfareGameData>>& NoviceList();  // the days with a welcome gift
    // Seven entries a week, the first one a Monday. Those before the calendar's first day are null.
    static const std::vector<std::shared_ptr<DailyCheckGameData>>& DailyCheckList();
    static const std::vector<std::shared_ptr<CheckStageGameData>>& CheckStageList();

    static bool IsNovice();
    static int32_t NoviceBank();       // gems in the piggy bank, paid out on the last day
    static int32_t SupplementCount();  // how many missed days the player may still catch up on
    static int32_t CumulativeCheckDays();
    static int32_t CurrentCheckIndex();     // the index of today
    static int32_t LatestCheckIn();         // the index of the day that the server booked last
    static int32_t CheckableRewardCount();  // how many rewards can be taken now
    static inline engine::GameEvent<> Event_CheckableRewardCountChanged;

    // Shows new players their welcome gifts when they reach a certain level, unless they are being taught about raids.
    static void ShowWelcomeGifts(int32_t newLevel);
    static bool JudgeCanCheck();  // the player has yet to check in today
    static bool JudgeCanSupplement();
    static bool JudgeHaveSupplementDay();
    static int32_t GetSupplementDay();          // index of the first missed day, -1 when none was missed
    static int32_t GetCurrentCheckItemIndex();  // today's place in DailyCheckList, -1 when today is not in it
    static std::vector<int32_t> GetNoviceCanReceiveIndex();
    static bool NoviceLastDay();  // today is the last day of the welcome gifts
    static bool JudgeCanReceiveNoviceWelfare();

    // Each of these asks the server for rewards. Once the server has agreed, the player gets them, and received is
    // called with them. A check-in for a missed day uses up one of SupplementCount.
    using Received = std::function<void(const std::vector<CommonRewardData>&)>;
    static void DailyCheck(int32_t day, const Received& received = {});
    static void ReceiveCheckStageReward(int32_t stage, const Received& received = {});
    static void ReceiveNoviceWelfare(const Received& received = {});  // for all days so far
};
