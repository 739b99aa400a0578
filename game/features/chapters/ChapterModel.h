#pragma once
#include "engine/Names.h"
#include "game/features/chapters/ChapterRecords.h"

struct ConstValue;
struct TimedChestData;
struct TipsData;

enum class ChapterState {
    None,
    ChapterScelet,  // among the chapters
    InChapterScene,
    ChallengeCountDown,
    ChapterStart,
    ChapterRun,
    ChapterPause,
    ChapterSuccess,
    ChapterFailed,
    ChapterRearedSelect,
    ChapterEnd,
};
ENUM_NAMES(ChapterState, None, ChapterScelet, InChapterScene, ChallengeCountDown, ChapterStart, ChapterRun,
           ChapterPause, ChapterSuccess, ChapterFailed, ChapterRearedSelect, ChapterEnd)

enum class ChapterEventType { InChpater, ExitChapter, CacheChapter };

// Timed adventures on islands of their own: the run that is played, from the stamina that it costs to what it brings.
class ChapterModel : public ChapterRecords {
public:
    static ChapterState ChapterStatus();
    static void SetChapterStatus(ChapterState state);  // a run that is won or lost is booked here
    static bool IsRunning();                           // goes on, or waits for a panel to close
    static void PauseRun();                            // unless it has been won or lost
    static void ResumeRun();
    static Event<ChapterState>& Event_ChapterStateChangeNotice();
    static Event<ChapterEventType>& Event_ChapterEventNotice();

    // ---- the way in
    static int32_t CurrentChapterNeedAp();  // of a run that was left
    static int32_t NeedAp(const LocalChapterInfo& chapter);
    static bool IsCache();                                  // there is a run to continue
    static void ChapterSceneInChapterScene(int32_t level);  // once the server agrees
    static bool IsSettingOut();                             // and has not heard from it yet
    // Once the game is loaded: a way paid for, a prize won.
    static void TakeUpUnfinished(const ChapterList& atTheServer);
    static bool PriorityLoadChapter();  // a run went on when the program ended
    static void ChapterBeforeTheGameStartsToContinue();

    // ---- the run
    static void BeginRun();  // anew, or where it was left
    static int32_t ChapterScore();
    static void AddChapterScore(int32_t value);
    static Event<int32_t, int32_t, int32_t>& Event_ChapterScoreChange();  // old, new, difference

    static int32_t TimerCount();  // seconds played
    static void SetTimerCount(int32_t seconds);
    static int32_t TotalTimeCount();  // seconds that a challenge may take
    static int32_t TimeAddCount();    // bought ones among them
    static void AddTime();
    static bool BuyTime();  // adds time for gems; false when the player has too few
    static int32_t AddTimeValue();
    static int32_t CurrentChapterAddTimePrice();
    static Event<int32_t, int32_t>& Event_ChapterTimeChange();  // of a challenge: seconds passed, seconds left

    static bool IsChallengeChaper();  // with a stage left to win
    static int32_t RemainingDiamondAcquisitions();
    static int32_t StageLength(const LocalChapterInfo& chapter);  // in runs that are won, to its next stage reward
    static const TipsData* CurChapterTips();

    // ---- its end
    static bool IsGoalReached();
    static void CheckGameSucceed();
    static std::vector<int32_t>& NewlyOpened();  // chapters, and not yet seen to be open
    static Routine ChapterScenePurificationAllDead(std::function<void()> callback);

    // What the player takes along from a run that he has won. It is reported once, and then forgotten. Until then each
    // change is noted, so that nobody loses what he has won.
    struct Choice {
        int32_t chapter = 0, bestScore = 0;
        int32_t stars = 0;             // before the one that comes with the stage's prize
        std::vector<int32_t> objects;  // for the island
        int32_t gems = 0;              // spent on them
        int32_t chest = 0;             // that lies in its slot already
        int32_t stagePrizes = 0;       // of a challenge
        int32_t freeCards = 0;         // that may still be turned; they turn by themselves when the player leaves
        int32_t freeChests = 0;        // still to be drawn, at the latest then
        int32_t wins = 0;              // of the chapter, with this one
    };
    static constexpr int32_t FREE_CARDS = 2;
    static const Choice& Chosen();
    static void Choose(int32_t object, int32_t gems);  // without gems it is one of the free cards
    static const TimedChestData* DrawChest();  // the player's own where a slot is free; null in a chapter without
    static void TakeChosen();
    static void ChapterSucceedSendServer(int32_t isSelectReward);

    // ---- for makers
    // All are open from now on, here and at the server: those that held the player up count as won with all stars.
    // Challenges hold nobody up, and stay to be won.
    static void UnlockAllChapter();
    static Event<>& Event_UnlockAllChapter();

    // ---- the ways out
    static void ChapterSceneBackBaseCamp();
    static void ChapterSceneBackChapterSelect();
    static void ChapterSceneInChapterBilling();

private:
    static void ChapterChallengeSucceed();
    static void TakeStagePrize();
};
RECORD(ChapterModel::Choice, chapter, objects, gems, chest, stagePrizes, freeCards, freeChests, bestScore, stars, wins)
