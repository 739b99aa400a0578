#pragma once
#include "engine/Names.h"
#include "game/features/chapters/ChapterRecords.h"

struct Deed;
struct MapObjectData;
struct TimedChestData;
struct TipsData;

enum class ChapterState {
    None,
    ChapterScelet,  // the player is choosing a chapter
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

// Chapters are adventures on islands of their own. This model knows the run that the player is in, from the stamina
// that it costs to the rewards that it brings.
class ChapterModel : public ChapterRecords {
public:
    static ChapterState ChapterStatus();
    static void SetChapterStatus(ChapterState state);  // also saves the result of a run that is won or lost
    static bool IsRunning();                           // in play, or paused by a panel
    static void PauseRun();                            // does nothing once the run is won or lost
    static void ResumeRun();
    static inline GameEvent<ChapterState> Event_ChapterStateChangeNotice;
    static inline GameEvent<ChapterEventType> Event_ChapterEventNotice;  // a run begins, ends or is left
    static void Hear(const Deed& deed);  // counts points, and ends the run when all land is dead

    // ---- starting a run
    static int32_t CurrentChapterNeedAp();  // stamina that it takes to return to this run
    static int32_t NeedAp(const LocalChapterInfo& chapter);
    static bool IsCache();  // this chapter has a run that can be continued
    // Asks the server for a run in this chapter, and starts or continues it when the server agrees. False when the
    // player has too little stamina.
    static bool ChapterSceneInChapterScene(int32_t level);
    static bool IsEntryPending();  // the server has not answered that request yet
    // Call this when the game has been loaded. Gives the rewards of a won run that was interrupted before.
    static void SettleWonRun(const ChapterList& atTheServer);
    static bool PriorityLoadChapter();  // a run was in play when the program ended
    static void ChapterBeforeTheGameStartsToContinue();

    // ---- the run
    static void BeginRun();  // from the beginning, or where the player has left it
    static int32_t ChapterScore();
    static void AddChapterScore(int32_t value);
    static inline GameEvent<int32_t, int32_t, int32_t> Event_ChapterScoreChange;  // old, new, difference

    static int32_t TimerCount();  // seconds played
    static void SetTimerCount(int32_t seconds);
    static void CountTime();          // call this in each frame of the run
    static int32_t TotalTimeCount();  // seconds that a challenge may take
    static bool IsTimeUp();           // a challenge has used up TotalTimeCount()
    static int32_t TimeAddCount();    // seconds of TotalTimeCount() that were bought
    static void AddTime();            // adds AddTimeValue() seconds
    static bool BuyTime();            // adds them for gems; false when the player has too few
    static int32_t AddTimeValue();
    static int32_t CurrentChapterAddTimePrice();
    // Of a challenge: seconds since the last change, seconds left.
    static inline GameEvent<int32_t, int32_t> Event_ChapterTimeChange;

    static bool IsChallengeChaper();                // the chapter is a challenge with a stage left to win
    static bool CanBeLost();                        // in time: to the clock of a challenge, or to evil monsters
    static int32_t RemainingDiamondAcquisitions();  // gems that this run can still give
    // Counts gems that the player is about to get. False if the run cannot give so many; then they are not counted.
    static bool CountGemsIfAllowed(int32_t amount);
    // How many runs have to be won for the next stage reward of a chapter.
    static int32_t WinsForStageReward(const LocalChapterInfo& chapter);
    static const TipsData* CurChapterTips();

    // ---- the end of the run
    static bool IsGoalReached();
    static void CheckGameSucceed();
    // Chapters that a win has just unlocked, and whose unlock animation has not been shown yet.
    static const std::vector<int32_t>& NewlyOpened();
    static void RemoveNewlyOpened(int32_t chapter);  // removes the chapter from NewlyOpened
    static Routine ChapterScenePurificationAllDead(std::function<void()> callback);  // the final animation

    // What the player takes home from a won run. It is reported once and then forgotten. Until then each change is
    // stored on the device, so that the player keeps what he has won and chosen when the game ends.
    struct Choice {
        int32_t chapter = 0, bestScore = 0;
        int32_t fastestTime = 0;       // of all runs that were won, in seconds
        int32_t stars = 0;             // the chapter's stars, without the one that a stage prize brings
        std::vector<int32_t> objects;  // ids of the map objects that he gets on the island
        int32_t gems = 0;              // spent on the objects
        int32_t chest = 0;             // TimedChestData id of a chest that is in its slot already
        int32_t stagePrizes = 0;       // prizes of a challenge that are still to be given
        int32_t freeCards = 0;         // that the player can still turn
        int32_t freeChests = 0;        // still to be drawn, at the latest by TakeChosen
        int32_t wins = 0;              // how often the chapter has been won, including this run
        int32_t boughtCards = 0;       // cards that were turned for gems
        int32_t stageReward = 0;       // id of what waits on the island since this win; only for the popup
    };
    static constexpr int32_t FREE_CARDS = 2, PAID_CARDS = 4;
    static const Choice& Chosen();
    // Adds an object for its price. False when the player has too few gems.
    static bool Choose(int32_t object, int32_t gems);
    // The prize of the challenge stage that was won, and the gems for which the player can have it twice.
    static int32_t StagePrize();
    static int32_t DoublePrice();
    static bool DoubleStagePrize();  // false when the player has too few gems
    // The cards of a won chapter. Free ones can be turned until none of Choice::freeCards is left. The price of the
    // others rises with each that is bought.
    static int32_t CardPrice();
    static const MapObjectData* TurnCard(bool isFree);  // returns the content; null when the player has too few gems
    // Draws the content of a card. `picked` is false for cards that are only revealed at the end.
    static const MapObjectData* GetLotteryData(bool isFree, bool picked);
    // Draws the chest of this run, and puts it into a slot if one is free. Null when the chapter has no chests.
    static const TimedChestData* DrawChest();
    // Sells the drawn chest when there was no free slot for it. False when the player has too few gems.
    static bool BuyChest(const TimedChestData& offered);
    static void TakeChosen();  // gives the player everything in Chosen() and reports it
    // Reports the results in the chapter; with isSelectReward = 1, also what the player takes home.
    static void ChapterSucceedSendServer(int32_t isSelectReward);
    static void SendServerChapterAction();  // reports that the player has completed a task of the chapter

    // ---- for developers
    static void UnlockAllChapter();  // lets all chapters count as won with all stars, but only on this device
    static inline GameEvent<> Event_UnlockAllChapter;
    static void SetTestAllMapObject(bool on);  // while it is on, no run is won; the next run switches it off

    // ---- leaving the run
    // Saves the run so that the player can return to it. False if a merge that ends at this moment wins the run.
    static bool KeepRun();
    static void GiveUpRun();  // drops the run and shows the list of chapters
    static void ChapterSceneBackBaseCamp();
    static void ChapterSceneBackChapterSelect();
    static void ChapterSceneInChapterBilling();  // opens the result page

private:
    static void ChapterChallengeSucceed();  // records a win, also that of an ordinary chapter
    static void TakeStagePrize();
};
RECORD(ChapterModel::Choice, chapter, objects, gems, chest, stagePrizes, freeCards, freeChests, bestScore, stars, wins,
       boughtCards, fastestTime)
