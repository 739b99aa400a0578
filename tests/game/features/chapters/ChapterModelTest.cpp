#include <network.pb.h>

#include "engine/scene/Scene.h"
#include "game/boot/GameMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/tasks/TaskModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/widgets/ClickToCollectTip.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TaskRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

namespace {

// A player on the island of a chapter, whose run has begun.
class Chapter : public TestGame {
public:
    explicit Chapter(int32_t index)
    {
        ChapterModel::LoadGameDataFromLocalCache();
        Enter(index);
    }

    void Enter(int32_t index)
    {
        MapMgr::SetCurrentChapterIndex(index);
        Show(UIDef::ChapterSceneUI);
        while (ChapterModel::ChapterStatus() != ChapterState::ChapterRun) Step(0.1);
    }

    // In chapter 1, as a challenge of 100 seconds. The player has no gems, so buying more time opens the shop.
    void GoToTheShopForMoreTime()
    {
        Row<LevelData>(1).challengeLevel = true;
        Row<LevelData>(1).challengeLevel1 = 100;
        PlayerData::SetCurrentGem(0);
        Tap("ChapterSceneUI/backBaseCampButton");
        Tap("ChapterSceneUI/challengeAskExitInterface/addTimeButton");
        Tap("ChapterSceneUI/addTimeInterface/buyButton");
    }

    LocalChapterInfo& Record() { return *ChapterModel::CurrentChapterInfo(); }
    void Win() { ChapterModel::SetChapterStatus(ChapterState::ChapterSuccess); }
};

}  // namespace

TEST(Chapters, UnlockOneAfterTheOtherWhetherChallengesAreWonOrNot)
{
    TestGame game;
    ChapterModel::LoadGameDataFromLocalCache();
    auto pass = [](std::initializer_list<int32_t> chapters) {
        for (int32_t chapter : chapters) ChapterModel::ChapterDBDataDict().At(chapter)->pass_count = 1;
        return ChapterModel::LockedChaterStartIndex();
    };
    EXPECT_EQ(pass({}), 2);
    EXPECT_EQ(pass({1}), 3);
    EXPECT_EQ(pass({2, 3, 4, 5}), 8) << "challenge 6 and chapter 7 are not both open";
    EXPECT_EQ(pass({7}), 9);
    EXPECT_EQ(ChapterModel::MaximumClearanceCount(), 7);
    EXPECT_EQ(pass({8, 10, 11}), 13) << "challenges that were not won block later chapters";
}

TEST(Chapters, ShowTheirScreenThoughTheirTasksFail)
{
    TestGame game;
    ExpectException("on purpose");
    TaskModel::Event_TaskInitializeOver().Add([] { throw std::runtime_error("on purpose"); });
    ChapterModel::LoadGameDataFromLocalCache();
    MapMgr::SetCurrentChapterIndex(1);
    game.Show(UIDef::ChapterSceneUI);
    game.Step(5);
    EXPECT_TRUE(game.Visible("ChapterSceneUI"));
}

TEST(Chapters, ShowTheirScoreBesideTheCup)
{
    Chapter game(1);
    ChapterModel::AddChapterScore(147);
    game.Step(1);
    EXPECT_EQ(game.Text("ChapterSceneUI/scoreBar/scoreValueText"), "147");
    const auto* number = game.driver->Find("ChapterSceneUI/scoreBar/scoreValueText");
    EXPECT_GT(engine::WorldPosition.x.get(*number), engine::WorldPosition.x.get(*number->Parent()))
        << "the cup hides the score";
    game.Picture("chapter_score");
}

TEST(Chapters, AreWonWhenTheGoalStandsOnLivingLand)
{
    Chapter game(1);
    constexpr int32_t moon = 10105;
    game.Row<LevelData>(1).finishCondition = moon;
    std::vector<Point> free = MapMgr::GetEnptyPlotList();
    auto isDead = [](const MapGrid* cell) { return cell->Status() == MapGridState::UnlockButDead && !cell->entity; };
    auto dead = std::ranges::find_if(MapMgr::MapGrids(), isDead);
    ASSERT_NE(dead, MapMgr::MapGrids().end());
    for (Point cell : {free.at(0), (*dead)->point}) MapMgr::AddMapObjectOnGrid(cell, moon);
    game.Step(0.1);
    EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterRun)
        << "the chapter was won with one goal object on living land, though two are needed";
    ChapterModel::PauseRun();
    MapMgr::AddMapObjectOnGrid(free.at(1), moon);
    EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterPause);
    ChapterModel::ResumeRun();
    EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterSuccess);
    EXPECT_EQ(game.Record().pass_count, 1);
}

TEST(Chapters, GiveAStarForEachTaskOnlyOnceAndAChestAfterSomeRuns)
{
    Chapter game(1);
    int32_t stars = PlayerData::TaskStar();
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    auto complete = [](size_t count) {
        const TaskModel::TaskList tasks = TaskModel::CurrentTaskList();
        for (size_t i = 0; i < count; i++) tasks.at(i)->SetCurrentCount(tasks[i]->TotalCount());
    };
    struct Run {
        size_t tasks;
        int32_t stars;
    };
    for (Run run : {Run{2, 2}, Run{1, 2}, Run{3, 3}}) {
        complete(run.tasks);
        EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls);
        game.Win();
        EXPECT_EQ(game.Record().str_count, run.stars);
        EXPECT_EQ(PlayerData::TaskStar(), stars + run.stars);
        UIMgr::HideUI(UIDef::ChapterSceneUI);
        game.Enter(1);
    }
    EXPECT_EQ(game.Record().chest_stage, 1);
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1)
        << "the chest does not wait in a ball on the island";
}

TEST(Chapters, InviteToNoMoreHarvestsOnceTheyAreWon)
{
    Chapter game(1);
    constexpr int32_t pottedTree = 20203;
    game.Row<LevelData>(1).levelSpawn = {.rateLootList = {}, .defaultLoot = ObjectInfo{1, pottedTree}};
    auto tips = [] {
        return engine::Scene::Root()->GetAllWithin<ClickToCollectTip>(engine::Node::Hidden::Skip).size();
    };
    auto trees = [] {
        return std::ranges::count_if(
            MapMgr::MapGrids(), [](const MapGrid* cell) { return cell->entity && cell->entity->Id() == pottedTree; });
    };
    MapMgr::AddMapObjectOnGrid(MapMgr::GetEnptyPlotList().front(), pottedTree);
    EXPECT_GT(tips(), 0U);
    ChapterModel::AddChapterScore(game.Row<LevelData>(1).normalLevel3);
    game.Win();
    while (!game.Visible("ChapterBillingPageUI")) {
        game.Step(0.1);
        ASSERT_EQ(tips(), 0U);
    }
    EXPECT_GT(trees(), 2);
}

TEST(Chapters, TheMergeThatWinsMayEndATaskToo)
{
    Chapter game(1);
    constexpr int32_t flower = 20101, moon = 10105;
    game.Row<LevelData>(1).finishCondition = moon;
    game.Row<LevelData>(1).needCount = 1;
    TaskGameData& merges = *TaskModel::CurrentTaskList().at(0);
    merges.SetCurrentCount(merges.TotalCount() - 1);
    MapMgr::AddMapObjectOnGrid(MapMgr::GetEnptyPlotList().front(), moon);
    // The game counts a merge for the tasks only when its result is already on the map.
    TaskModel::RecordOperateWithTaskTag(TaskType::Merge, flower, 1);
    game.Step(0.1);
    EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterSuccess);
    EXPECT_EQ(game.Record().str_count, 1);
}

TEST(Chapters, WaitHalfFinishedUntilThePlayerComesBack)
{
    Chapter game(2);
    Point place = MapMgr::GetEnptyPlotList().front();
    ASSERT_TRUE(MapMgr::AddMapObjectOnGrid(place, 10105));
    game.Step(5);
    ChapterModel::AddChapterScore(7);
    ChapterModel::AddTime();
    int32_t price = ChapterModel::NeedAp(game.Record());
    game.Tap("ChapterSceneUI/backBaseCampButton");
    int32_t seconds = ChapterModel::TimerCount();
    game.Step(10);
    EXPECT_EQ(ChapterModel::TimerCount(), seconds) << "the clock ran on behind the dialog";
    game.Tap("ChapterSceneUI/worldMapButton");
    EXPECT_TRUE(game.Visible("ChapterSelectUI"));
    EXPECT_GT(ChapterModel::NeedAp(game.Record()), price) << "coming back costs no extra stamina";

    UIMgr::HideUI(UIDef::ChapterSelectUI);
    game.Restart();
    ChapterModel::LoadGameDataFromLocalCache();
    game.Enter(2);
    EXPECT_NEAR(ChapterModel::TimerCount(), seconds, 1);
    EXPECT_EQ(ChapterModel::ChapterScore(), 7);
    EXPECT_EQ(ChapterModel::TimeAddCount(), ChapterModel::AddTimeValue());
    ASSERT_TRUE(MapMgr::GetMapGridData(place)->entity);
    EXPECT_EQ(MapMgr::GetMapGridData(place)->entity->Id(), 10105);
}

TEST(Chapters, AreWonByTheirLastMergeAlsoWhenThePlayerLeavesMeanwhile)
{
    Chapter game(2);
    constexpr int32_t moon = 10105;
    game.Row<LevelData>(2).finishCondition = moon;
    game.Row<LevelData>(2).needCount = 1;
    game.Tap("ChapterSceneUI/backBaseCampButton");
    MapMgr::AddMapObjectOnGrid(MapMgr::GetEnptyPlotList().front(), moon);
    game.Tap("ChapterSceneUI/worldMapButton");
    EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterSuccess);
}

TEST(Chapters, GoOnAtOnceWhenTheProgramEndedInTheMiddle)
{
    Chapter game(3);
    game.Step(4);
    int32_t seconds = ChapterModel::TimerCount();
    ChapterModel::SaveChapterData(true);
    game.Restart();
    ChapterModel::LoadGameDataFromLocalCache();
    EXPECT_TRUE(ChapterModel::PriorityLoadChapter());
    EXPECT_EQ(MapMgr::CurrentChapterIndex(), 3);
    ChapterModel::ChapterBeforeTheGameStartsToContinue();
    game.Step(1);
    EXPECT_GE(ChapterModel::TimerCount(), seconds);
}

TEST(Chapters, ChallengesRunOutOfTimeUnlessThePlayerBuysSome)
{
    Chapter game(1);
    LevelData& row = game.Row<LevelData>(1);
    row.challengeLevel = true;
    row.challengeLevel1 = ChapterModel::TimerCount() + 2;
    PlayerData::SetCurrentGem(ChapterModel::CurrentChapterAddTimePrice());
    game.Tap("ChapterSceneUI/backBaseCampButton");
    game.driver->Press(engine::Key::Escape);
    game.Step(0.5);
    EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterRun) << "the run does not go on";
    game.Tap("ChapterSceneUI/backBaseCampButton");
    game.Tap("ChapterSceneUI/challengeAskExitInterface/addTimeButton");
    EXPECT_TRUE(game.Visible("ChapterSceneUI/addTimeInterface/challengeFaileTitle"));
    game.Tap("ChapterSceneUI/addTimeInterface/closeButton");
    EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterRun) << "the run ended though time was left";
    game.Step(3.5);
    ASSERT_TRUE(game.Visible("ChapterSceneUI/addTimeInterface/challengeFaileTitle"));
    game.Tap("ChapterSceneUI/addTimeInterface/buyButton");
    EXPECT_EQ(PlayerData::CurrentGem(), 0);
    EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterRun);
    EXPECT_EQ(ChapterModel::CurrentChapterAddTimePrice(), 10) << "the price of more time has not doubled";
    game.Step(ChapterModel::AddTimeValue() + 3);
    game.driver->Press(engine::Key::Escape);
    game.Step(1);
    EXPECT_NE(ChapterModel::ChapterStatus(), ChapterState::ChapterFailed) << "Escape gave up the run";
    game.Tap("QuitGameUI/noButton");
    game.Tap("ChapterSceneUI/addTimeInterface/closeButton");
    EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterFailed);
    game.Step(3);
    EXPECT_TRUE(game.Visible("ChapterBillingPageUI"));
    EXPECT_EQ(game.Record().pass_count, 0);
}

TEST(Chapters, ChallengesAreWonByAMergeThatEndsWhenTheirTimeIsUp)
{
    constexpr int32_t moon = 10105, gems = 50;
    for (std::string button : {"buyButton", "closeButton"}) {
        SCOPED_TRACE(button);
        Chapter game(1);
        LevelData& row = game.Row<LevelData>(1);
        row.challengeLevel = true;
        row.challengeLevel1 = ChapterModel::TimerCount() + 1;
        row.finishCondition = moon;
        row.needCount = 1;
        PlayerData::SetCurrentGem(gems);
        game.Step(2.5);
        ASSERT_TRUE(game.Visible("ChapterSceneUI/addTimeInterface/challengeFaileTitle"));
        MapMgr::AddMapObjectOnGrid(MapMgr::GetEnptyPlotList().front(), moon);
        game.Tap("ChapterSceneUI/addTimeInterface/" + button);
        EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterSuccess);
        EXPECT_EQ(PlayerData::CurrentGem(), gems);
    }
}

TEST(Chapters, GiveNoMoreGemsThanTheirLimit)
{
    constexpr int32_t one = 10401, four = 10402;  // objects that give so many gems
    Chapter game(1);
    game.Row<LevelData>(1).diamondCap = 5;
    PlayerData::SetCurrentGem(0);
    for (auto [object, gems] : {std::pair(four, 4), {four, 4}, {one, 5}, {one, 5}}) {
        MapMgr::AddMapObjectOnGrid(MapMgr::GetEnptyPlotList().front(), object)->tap.ClickOutPut();
        EXPECT_EQ(PlayerData::CurrentGem(), gems);
    }
}

TEST(Chapters, QuickTapsOnTheIslandDoNotAnswerTheOfferOfMoreTime)
{
    for (std::string button : {"buyButton", "closeButton"}) {
        SCOPED_TRACE(button);
        Chapter game(1);
        LevelData& row = game.Row<LevelData>(1);
        row.challengeLevel = true;
        row.challengeLevel1 = ChapterModel::TimerCount() + 1;
        PlayerData::SetCurrentGem(50);
        Vec2 place = game.driver->PlaceOf("ChapterSceneUI/addTimeInterface/" + button);
        for (int tap = 0; tap < 6; tap++) {
            game.driver->Tap(place);
            game.Step(0.3);
        }
        EXPECT_TRUE(game.Visible("ChapterSceneUI/addTimeInterface")) << "the run was lost or continued";
        EXPECT_EQ(PlayerData::CurrentGem(), 50);
    }
}

TEST(Chapters, TheClockStandsAsLongAsAnythingCoversTheIsland)
{
    Chapter game(1);
    game.GoToTheShopForMoreTime();
    ASSERT_TRUE(UIMgr::IsOpen(UIDef::ShopUI));
    int32_t seconds = ChapterModel::TimerCount();
    game.Show("ItemInfoUI");
    for (std::string_view panel : {UIDef::ItemInfoUI, UIDef::ShopUI}) {
        UIMgr::HideUI(panel);
        game.Step(3);
        EXPECT_EQ(ChapterModel::TimerCount(), seconds) << panel;
    }
    game.Tap("ChapterSceneUI/addTimeInterface/closeButton");
    game.Step(3);
    EXPECT_GT(ChapterModel::TimerCount(), seconds);
}

TEST(Chapters, OfferNoMoreTimeToThePlayerWhoLogsInNext)
{
    Chapter game(1);
    game.GoToTheShopForMoreTime();
    ASSERT_TRUE(UIMgr::IsOpen(UIDef::ShopUI));
    GameMgr::EndGame();
    MapMgr::OpenBaseCamp();
    game.Show("ShopUI");
    UIMgr::HideUI(UIDef::ShopUI);  // a dialog about the earlier player's run would crash
    EXPECT_FALSE(ChapterModel::IsRunning());
}

TEST(Chapters, OfferMoreTimeAgainUntilThePlayerOpensTheShopForSomethingElse)
{
    Chapter game(1);
    game.Row<LevelData>(1).challengeLevel = true;
    game.Row<LevelData>(1).challengeLevel1 = 100;
    PlayerData::SetCurrentGem(0);
    auto isOfferedAfter = [&](const std::string& bar, const std::string& closeButton) {
        game.Tap("ChapterSceneUI/" + bar);
        game.Tap(closeButton);
        bool isOffered = game.Visible("ChapterSceneUI/addTimeInterface");
        if (isOffered) game.Tap("ChapterSceneUI/addTimeInterface/closeButton");
        EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterRun);
        return isOffered;
    };
    EXPECT_FALSE(isOfferedAfter("goldBar/button", "ItemInfoUI/closeBtn"));
    game.Tap("ChapterSceneUI/backBaseCampButton");
    game.Tap("ChapterSceneUI/challengeAskExitInterface/addTimeButton");
    EXPECT_TRUE(isOfferedAfter("addTimeInterface/buyButton", "ShopUI/closeButton"));
    for (int i = 0; i < 2; i++) EXPECT_TRUE(isOfferedAfter("goldBar/button", "ItemInfoUI/closeBtn"));
    EXPECT_FALSE(isOfferedAfter("gemBar/button", "ShopUI/closeButton"));
    EXPECT_FALSE(isOfferedAfter("goldBar/button", "ItemInfoUI/closeBtn"));
}

TEST(Chapters, NoDialogStopsTheCountdownOfAChallenge)
{
    TestGame game;
    ChapterModel::LoadGameDataFromLocalCache();
    MapMgr::SetCurrentChapterIndex(9);
    game.Show(UIDef::ChapterSceneUI);
    game.Step(1);
    game.Picture("ChallengeGoal");
    game.Tap("ChapterSceneUI/checkTaskInterface/closeButton");
    for (int tenths = 0; tenths < 100 && game.Visible("ChapterSceneUI/startBanner"); tenths++) {
        game.driver->Tap(game.driver->PlaceOf("ChapterSceneUI/backBaseCampButton"));
        game.Step(0.1);
    }
    game.Step(0.1);
    EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterRun);
    EXPECT_FALSE(game.Visible("ChapterSceneUI/startBanner"));
    game.Tap("ChapterSceneUI/backBaseCampButton");
    EXPECT_TRUE(game.Visible("ChapterSceneUI/challengeAskExitInterface"));
}

TEST(Chapters, TheClockWaitsForPlayersWhoShopDuringTheCountdown)
{
    TestGame game;
    ChapterModel::LoadGameDataFromLocalCache();
    MapMgr::SetCurrentChapterIndex(9);
    game.Show(UIDef::ChapterSceneUI);
    game.Step(1);
    game.Tap("ChapterSceneUI/checkTaskInterface/closeButton");
    while (ChapterModel::ChapterStatus() != ChapterState::ChallengeCountDown) game.Step(0.1);
    int32_t seconds = ChapterModel::TimerCount();
    game.Show("ShopUI");
    game.Step(8);
    EXPECT_EQ(ChapterModel::TimerCount(), seconds);
    UIMgr::HideUI(UIDef::ShopUI);
    game.Step(3);
    EXPECT_GT(ChapterModel::TimerCount(), seconds);
}

TEST(Chapters, StandStillWhileThePlayerIsAwayOnlyIfTheyCanBeLost)
{
    auto ask = [](bool isAway) { isAway ? (void)UIMgr::ShowUI(UIDef::QuitGameUI) : UIMgr::HideUI(UIDef::QuitGameUI); };
    Chapter game(1);
    LevelData& row = game.Row<LevelData>(1);
    for (void (*leave)(bool isAway) : {&engine::Scene::Pause, +ask}) {
        for (bool canBeLost : {false, true}) {
            row.hasEnemy = canBeLost;
            const int32_t seconds = ChapterModel::TimerCount();
            leave(true);
            game.Step(20);
            EXPECT_EQ(ChapterModel::TimerCount() == seconds, canBeLost);
            leave(false);
            game.Step(3);
            EXPECT_GT(ChapterModel::TimerCount(), seconds);
        }
    }
}

TEST(Chapters, RememberTheQuickestWinAndTheBestScore)
{
    struct {
        int32_t seconds, score, fastest, best;
    } runs[] = {{100, 50, 100, 50}, {20, 90, 20, 90}, {60, 70, 20, 90}};
    Chapter game(1);
    for (auto [seconds, score, fastest, best] : runs) {
        ChapterModel::SetTimerCount(seconds);
        ChapterModel::AddChapterScore(score - ChapterModel::ChapterScore());
        game.Win();
        EXPECT_EQ(game.Record().fastest_pass_time, fastest);
        EXPECT_EQ(game.Record().maximum_pass_count, best)
            << "the best score was not recorded before the page of results opened";
        UIMgr::HideUI(UIDef::ChapterSceneUI);
        game.Enter(1);
    }
}

TEST(Chapters, ATapOnACardWithoutGemsUsesUpABetterOne)
{
    Chapter game(1);
    game.Win();
    while (!game.Visible("ChapterBillingPageUI/generalInterface/continueButton")) game.Step(1);
    game.Step(2);
    game.Tap("ChapterBillingPageUI/generalInterface/continueButton");
    game.Step(2);
    PlayerData::SetCurrentGem(0);
    game.Tap("ChapterBillingPageUI/rewardList_2/cardButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::ShopUI));
    EXPECT_EQ(PlayerProfile::LoadChapterGetDiamondBuyRewaredCount(), 1);
    EXPECT_TRUE(ChapterModel::Chosen().objects.empty());
}

TEST(Chapters, AreLostWithTheLastLivingCell)
{
    Chapter game(7);
    for (MapGrid* cell : MapMgr::MapGrids()) {
        if (cell->Status() == MapGridState::UnlockAndCured) MapMgr::ChangeMapGridStatusToDead(cell->point, 1);
    }
    EXPECT_EQ(ChapterModel::ChapterStatus(), ChapterState::ChapterFailed);
}

TEST(Chapters, ContinueTurnsTheFreeCardsThatAreLeft)
{
    Chapter game(1);
    game.Win();
    while (!game.Visible("ChapterBillingPageUI/generalInterface/continueButton")) game.Step(1);
    game.Step(2);
    game.driver->Tap("ChapterBillingPageUI/generalInterface/continueButton");
    game.Step(0.5);
    game.driver->Tap("ChapterBillingPageUI/selectRewardInterface/continueButton");
    EXPECT_TRUE(ChapterModel::Chosen().objects.empty()) << "a second tap on the last page's button turned the cards";
    game.Step(1);
    game.Tap("ChapterBillingPageUI/rewardList_1/cardButton");
    game.Tap("ChapterBillingPageUI/selectRewardInterface/continueButton");
    EXPECT_EQ(ChapterModel::Chosen().objects.size(), size_t(ChapterModel::FREE_CARDS));
}

TEST(Chapters, TheirCardsWaitForPlayersWhoBuyGems)
{
    Chapter game(1);
    game.Win();
    while (!game.Visible("ChapterBillingPageUI/generalInterface/continueButton")) game.Step(1);
    game.Step(2);
    game.Tap("ChapterBillingPageUI/generalInterface/continueButton");
    game.Step(1);
    game.Tap("ChapterBillingPageUI/selectRewardInterface/continueButton");
    game.Tap("ChapterBillingPageUI/selectRewardInterface/gemBar");
    game.Step(5);
    game.Tap("ShopUI/closeButton");
    EXPECT_TRUE(game.Visible("ChapterBillingPageUI/boxItem")) << "the chest was gone before the player could buy it";
    game.Step(4);
    EXPECT_FALSE(game.Visible("ChapterBillingPageUI"));
}
