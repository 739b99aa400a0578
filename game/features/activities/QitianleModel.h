#pragma once
#include "engine/Names.h"
#include "game/purse/CommonRewardData.h"

struct Deed;
struct EndedFight;

// What a task asks the player to do. The server uses the same numbers.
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
    SkipUI,  // not finished; a button leads to where the player can do the task
    UnRecieve,
    Recieve,
};
enum class Qitianle_RewardState { Lock, UnRecieve, Recieve };

// A task, which brings active points.
struct QitianleUI_TaskItemData {
    int32_t taskId = 0, day = 0;
    Qitianle_TaskType type = {};
    int32_t targetId = 0;  // id of the map objects that count, 0 for types without
    int32_t contxt = 0;    // id of the text that describes the task
    int32_t activeReward = 0, needCount = 0, curCount = 0;
    bool isRecieve = false;

    bool IsFinish() const { return isRecieve || curCount >= needCount; }
    Qitianle_TaskItemState GetStateIndex() const;
    float GetSliderValue() const;
    std::string GetSliderValueText() const;
    std::string GetDesText() const;
};

// A stage: the present for a number of points from the tasks of one day.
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
    bool HasReward() const;  // a stage or a finished task can be claimed
};

// The seven-day event. Each day brings new tasks, and tasks bring points. The points of one day earn presents (stages),
// those of all days a great reward. The server decides what there is and keeps the counts. Days begin by its clock.
class QitianleModel {
public:
    struct QitianleBackGroundConfig {
        std::string title_cn, title_en, desc_cn, desc_en;
        int32_t show_level = 0, participate_level = 0;
        int64_t end_time = 0;
    };

    static constexpr Color Content_BG_ColorA{1, 1, 1, 0.2f};  // of days that are not selected, and buttons of no use

    static void RequestQitianleTaskData();
    static void Update();  // each frame: counts the time played, for tasks that ask for it

    static const QitianleBackGroundConfig& QitianleConfig();
    static bool IsOver();
    static bool IsShow();  // the entrance is on the island
    static bool IsOpen();  // the event is on, and the player may take part

    static inline GameEvent<> Event_EnteranceCanShow;  // the event was loaded; its entrance may appear or disappear
    static bool CanShowTipAnmation();  // the entrance is animated, because a reward can probably be claimed
    static void CheckRewardRecieve();  // resets CanShowTipAnmation if nothing is left to claim

    // True at the player's first call with each of these names. They all count as new again once the server has no
    // event for the player.
    static constexpr std::string_view FirstLogin = "Qitianle_frist_login", JoinTask = "QitianleStat_JoinTask";
    static bool RecordFirstTime(std::string_view what);

    // ---- the days
    static const std::vector<QitianleUI_DailyItemData>& DailyItemList();
    static int32_t CurDay();  // the latest day that has begun, from 1; 0 before the first
    static void SetSelectDay(int32_t day);
    static const QitianleUI_DailyItemData& SelectedDay();  // an empty day when there is none
    // Tasks of the selected day: first those that can be claimed, then the unfinished, last the claimed.
    static std::vector<std::shared_ptr<const QitianleUI_TaskItemData>> TaskItemList();

    // ---- progress of tasks
    static void Hear(const Deed& deed);
    static void HearVerdict(const EndedFight& fight);  // the result of a raid or duel
    static void UpdateTaskProGress(Qitianle_TaskType type, int32_t targetId = 0);
    static inline GameEvent<> Event_UpdateTaskProgress;

    // ---- points and claims
    static int32_t CurScore();
    static inline GameEvent<> Event_ScoreChange;
    static int32_t FinalRewardNeedPoint();
    static CommonRewardData FinalReward();
    static bool FinalRewardRecieve();  // it was claimed, or is being claimed

    using Answered = std::function<void(bool isSucceed)>;  // runs once, also when no request could be sent
    static void RequestFinishTask(const QitianleUI_TaskItemData& task, Answered answered);
    static void RecieveStageReward(int32_t stage);     // of the selected day, from 1
    static inline GameEvent<> Event_StageTagetChange;  // a stage was claimed, or can be claimed again after a failure
    static void RequestRecieveFinalReward();
    static inline GameEvent<> Event_FinalRewardRecieve;  // the great reward was claimed, or can be claimed again
};
