#pragma once
#include "engine/Names.h"
#include "game/purse/CommonRewardData.h"

struct Deed;

// What counts for a task. The server knows them by these numbers.
enum class Qitianle_TaskType {
    GetItem = 1,
    ClickItem,
    BuyEggs,
    Colect,
    Merge,
    HandselAp,
    LevelFinish,
    AllianceDonate,
    PlunderWin,
    AttackAllianceBoss,
    RefreshVIPShop,
    LockyDraw,
    Online10Min,
};
enum class Qitianle_TaskItemState {
    UnFinsh,
    SkipUI,  // the same, and the window leads to where it is done
    UnRecieve,
    Recieve,
};
enum class Qitianle_RewardState { Lock, UnRecieve, Recieve };

// Something to do, for active points.
struct QitianleUI_TaskItemData {
    int32_t taskId = 0, day = 0;
    Qitianle_TaskType type = {};
    int32_t targetId = 0;  // of the objects that count, 0 for other types
    int32_t contxt = 0;    // the text that describes it
    int32_t activeReward = 0, needCount = 0, curCount = 0;
    bool isRecieve = false;

    bool IsFinish() const { return isRecieve || curCount >= needCount; }
    Qitianle_TaskItemState GetStateIndex() const;
    float GetSliderValue() const;
    std::string GetSliderValueText() const;
    std::string GetDesText() const;
};

// A present for some of a day's points.
struct QitianleStageReward {
    int32_t needActivePoint = 0;
    CommonRewardData reward;
    bool isRecieve = false;
};

struct QitianleUI_DailyItemData {
    int32_t id = 0;  // from 1
    int64_t startTime = 0;
    int32_t activePoint = 0;
    std::vector<QitianleStageReward> stageRewards;
    std::vector<std::shared_ptr<QitianleUI_TaskItemData>> tasks;

    Qitianle_RewardState RewardState(const QitianleStageReward& stage) const;
    bool HasReward() const;  // a present or a task's points, to be claimed now
};

// The seven-day event: each day brings new tasks, their points bring presents, and all points together a great one. The
// server says what there is and keeps the counts; what is open follows its clock.
class QitianleModel {
public:
    struct QitianleBackGroundConfig {
        std::string title_cn, title_en, desc_cn, desc_en;
        int32_t show_level = 0, participate_level = 0;
        int64_t end_time = 0;
    };

    static constexpr Color Content_BG_ColorA{1, 1, 1, 0.2f};  // of what cannot be used in the window

    static void RequestQitianleTaskData();
    static void Update();  // counts the time that the player is here

    static const QitianleBackGroundConfig& Config();
    static bool IsOver();
    static bool IsShow();  // where it is entered
    static bool IsOpen();
    static Event<>& Event_EnteranceCanShow();  // or not: it has been loaded
    static bool CanShowTipAnmation();          // something may be claimed
    static void CheckRewardRecieve();          // whether that is still so

    // True once for each player and event.
    static constexpr std::string_view FirstLogin = "Qitianle_frist_login", JoinTask = "QitianleStat_JoinTask";
    static bool IsFirstTime(std::string_view what);

    // ---- the days
    static const std::vector<QitianleUI_DailyItemData>& DailyItemList();
    static int32_t CurDay();  // the last one that has begun, or 0
    static void SetSelectDay(int32_t day);
    static const QitianleUI_DailyItemData& SelectedDay();  // an empty one when there is none
    // Of the selected day: what can be claimed, what is to be done, what is over.
    static std::vector<std::shared_ptr<const QitianleUI_TaskItemData>> TaskItemList();

    // ---- what counts
    static void Hear(const Deed& deed);
    static void UpdateTaskProGress(Qitianle_TaskType type, int32_t targetId = 0);
    static Event<>& Event_UpdateTaskProgress();

    // ---- points, and claims. The answer comes once, also where nothing could be asked.
    static int32_t CurScore();
    static Event<>& Event_ScoreChange();
    static int32_t FinalRewardNeedPoint();
    static CommonRewardData FinalReward();
    static bool FinalRewardRecieve();  // or about to be

    using Answered = std::function<void(bool isSucceed)>;
    static void RequestFinishTask(const QitianleUI_TaskItemData& task, Answered answered);
    static void RecieveStageReward(int32_t stage);  // of the selected day, from 1
    static Event<>& Event_StageTagetChange();       // it was claimed, or it can be again
    static void RequestRecieveFinalReward();
    static Event<>& Event_FinalRewardRecieve();  // the same
};
