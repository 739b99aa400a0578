#include <game_data.pb.h>

#include "game/boot/LoadGameDataMgr.h"
#include "game/core/PlayerData.h"
#include "game/devtools/MapScript.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/features/tasks/TaskModel.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/features/tutorial/TutorialUIModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/TapResponse.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/purse/ActiveBars.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Counter.h"
#include "game/purse/PlayerModel.h"
#include "game/screen/selection/ObjectSale.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/CommonRows.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/TestGame.h"

namespace {

// From the main screen into a chapter and home again, as a player taps it.
struct ChapterRoad : testing::Test, TestGame {
    ChapterRoad() { LoadIsland(); }

    void LoadIsland()
    {
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        Show("MainUI");
        Step(1);
    }
    void Choose(int32_t chapter)
    {
        while (PlayerData::Level() < 5) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
        Tap("MainUI/chapterButton");
        Step(1);
        Picture("ChapterSelect");
        Tap(engine::Format("ChapterSelectUI/row_{0}/itemButton", chapter + 4));
        Step(0.5);
    }
    void SetOut()
    {
        Tap("ChapterSelectUI/startButton");
        Step(1);
    }
    void Win()
    {
        ChapterModel::SetChapterStatus(ChapterState::ChapterSuccess);
        for (int second = 0; second < 60 && !Visible("ChapterBillingPageUI/continueButton"); second++) Step(1);
    }
    void GoHome()
    {
        Tap("ChapterSelectUI/backBaseCampButton");
        Step(1);
    }
};

TEST_F(ChapterRoad, TheMagicBookCallsThePlayerUntilHeOpensIt)
{
    Choose(1);
    SetOut();
    ASSERT_TRUE(Until([] { return !MapMgr::IsMapInitialzeLoading(); }));
    MapObject& book = *MapMgr::GetMapObjectEntityByID(MapObject::OBJECT_ID_MAGIC_BOOK);
    EXPECT_TRUE(book.tip.ShouldShowGodTip());
    TapResponse::ClickInPeriodTimeLiftUp(book);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::AncientGodGuideUI));
    EXPECT_FALSE(book.tip.ShouldShowGodTip());
    EXPECT_TRUE(ChapterModel::CurrentChapterInfo()->is_ancient_god);
}

TEST_F(ChapterRoad, ShowsAnIslandInTheMiddleHoweverFarThePlayerSwipes)
{
    auto expectInTheMiddle = [this](int32_t chapter) {
        EXPECT_NEAR(driver->PlaceOf(engine::Format("ChapterSelectUI/row_{0}", chapter + 4)).x, 667, 50);
    };
    UIMgr::ShowUI(UIDef::ChapterSelectUI);
    Step(1);
    expectInTheMiddle(1);
    const auto last = int32_t(ChapterModel::ChapterDBDataDict().Size());
    for (auto [chapter, to] : {std::pair{last, 100.f}, {1, 1200.f}}) {
        for (int swipe = 0; swipe < 5; swipe++) {
            driver->Drag({667, 300}, {to, 300}, 0.1);
            Step(1.5);
        }
        expectInTheMiddle(chapter);
    }
}

TEST_F(ChapterRoad, LeadsBackToTheIslandWithEscape)
{
    Choose(1);
    for (const char* left : {"ChapterSelectUI/generalChapterInterface", "ChapterSelectUI"}) {
        EXPECT_TRUE(Visible(left));
        driver->Press(engine::Key::Escape);
        Step(1);
        EXPECT_FALSE(Visible(left));
        EXPECT_FALSE(Visible("QuitGameUI"));
    }
    EXPECT_TRUE(Visible("MainUI"));
}

TEST_F(ChapterRoad, LeadsFromTheCompassToTheRewardAndHome)
{
    int32_t stamina = PlayerData::CurrentAP();
    ChapterModel::ChapterDBDataDict().At(1)->chest_stage_count = 2;  // the next win brings an egg
    Choose(1);
    Picture("ChapterInformation");
    Tap("ChapterSelectUI/generalChapterInterface/boxButton");
    EXPECT_FALSE(Visible("ChapterSelectUI/boxIcon")) << "the chest shows through the tip about it";
    Picture("ChapterChestTip");
    Tap("ChapterSelectUI/chapterStageRewardInterface/closeButton");
    EXPECT_TRUE(Visible("ChapterSelectUI/boxIcon"));
    Step(0.5);  // else the next tap would be the second one of a double tap
    SetOut();
    EXPECT_EQ(PlayerData::CurrentAP(), stamina - 3);
    ASSERT_TRUE(Visible("ChapterSceneUI"));
    Picture("ChapterScene");
    float score = driver->PlaceOf("ChapterSceneUI/scoreBar/scoreValueText").x;
    EXPECT_NEAR(score, driver->PlaceOf("ChapterSceneUI/scoreBar/slider").x, 20) << "the cup may hide the score";
    Win();
    Picture("ChapterResult");
    PlayerData::SetCurrentGem(100);
    driver->Press(engine::Key::Escape);
    Step(2);
    EXPECT_EQ(ChapterChestModel::ChapterChestDic().At(0).state, ChapterChestState::Lock) << "no chest in the slot";
    int32_t price = TableDataMgr::GetSingleConstValue(1006)->value;
    Tap("ChapterBillingPageUI/rewardList_0/cardButton");
    Tap("ChapterBillingPageUI/rewardList_2/cardButton");
    Step(0.5);
    Picture("ChapterCards");
    EXPECT_EQ(ActiveBars::Find(DirectModificationDataID::Gem)->node, driver->Find("ChapterBillingPageUI/gemBar"))
        << "gems fly to the chapter's bar, which the page covers";
    EXPECT_EQ(PlayerData::CurrentGem(), 100 - price);
    for (const char* window : {"ChapterBillingPageUI/gemBar", "ChapterBillingPageUI/rewardList_3/helpButton"}) {
        Step(0.5);
        Tap(window);
        for (int quick = 0; quick < 2; quick++) {
            driver->Press(engine::Key::Escape);
            Step(0.2);
        }
        EXPECT_FALSE(Visible("ChapterBillingPageUI/exitButton")) << "leaving " << window << " gave up the other cards";
    }
    Step(0.5);
    driver->Press(engine::Key::Escape);
    Step(0.5);  // else the next tap would be the second one of a double tap, and ignored
    EXPECT_FALSE(Visible("getObjectUI"));
    Tap("ChapterBillingPageUI/exitButton");
    Step(5);
    Picture("ChapterSelectEgg");
    Tap("getObjectUI/confirmButton");
    Picture("ChapterSelectAfterwards");
    EXPECT_TRUE(ChapterModel::ChapterDBDataDict().At(2)->IsUnlocked());
    GoHome();
    EXPECT_EQ(DifferenceAtTheServer(server), "")
        << "the server's game differs, perhaps in the ball with the three cards";
}

TEST_F(ChapterRoad, TheLessonEndsWithAWonRun)
{
    constexpr auto lesson = TutorialSection::RescueAncientGod;
    TutorialModel::InitTutorialData("");
    TutorialModel::SkipChooseTutorial(TutorialSection::Save);
    Choose(1);
    SetOut();
    ASSERT_TRUE(TutorialUIModel::IsUIActive(lesson));
    EXPECT_TRUE(Visible("GuidanCanvasUI/dialogue"));
    ChapterModel::SetChapterStatus(ChapterState::ChapterSuccess);
    Step(0.5);
    EXPECT_FALSE(TutorialUIModel::IsUIActive(lesson)) << "the lesson goes on while the island wakes up";
    EXPECT_TRUE(TutorialModel::IsTutorialComplete(lesson)) << "the lesson would come back on the next island";
}

TEST_F(ChapterRoad, TheLessonEndsWhenThePlayerLooksAtTheGoal)
{
    TutorialModel::InitTutorialData("");
    TutorialModel::SkipChooseTutorial(TutorialSection::Save);
    Choose(1);
    SetOut();
    Tap("ChapterSceneUI/passTaskButton");
    EXPECT_TRUE(Visible("ChapterSceneUI/checkTaskInterface"));
    EXPECT_TRUE(TutorialModel::IsTutorialComplete(TutorialSection::RescueAncientGod)) << "no hints follow the goal";
}

TEST_F(ChapterRoad, TheLessonWaitsInTheChapterForAPlayerWhoGoesHome)
{
    constexpr auto lesson = TutorialSection::RescueAncientGod;
    TutorialModel::InitTutorialData("");
    TutorialModel::SkipChooseTutorial(TutorialSection::Save);
    TutorialModel::SetStep(TutorialSection::DailyChest, 20140);  // the captain's first words at home block the screen
    for (int visit = 0; visit < 2; visit++) {
        Choose(1);
        SetOut();
        EXPECT_TRUE(TutorialUIModel::IsUIActive(lesson)) << "visit " << visit;
        Tap("ChapterSceneUI/backBaseCampButton");
        EXPECT_FALSE(Visible("GuidanCanvasUI/outLine")) << "the captain covers the button for staying";
        Tap("ChapterSceneUI/worldMapButton");
        Step(1);
        GoHome();
        EXPECT_FALSE(TutorialUIModel::IsUIActive(lesson)) << "the captain explains the chapter at home";
        EXPECT_TRUE(TutorialUIModel::IsUIActive(TutorialSection::DailyChest));
    }
}

TEST_F(ChapterRoad, TheListOpensAtTheNextChapter)
{
    while (PlayerData::Level() < 5) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    for (int32_t won = 1; won <= 5; won++) ChapterModel::ChapterDBDataDict().At(won)->pass_count = 1;
    Tap("MainUI/chapterButton");
    Step(3);
    std::string next = engine::Format("ChapterSelectUI/row_{0}", ChapterModel::MaximumClearanceCount() + 5);
    EXPECT_NEAR(driver->PlaceOf(next).x, driver->PlaceOf("ChapterSelectUI").x, 50);
}

TEST_F(ChapterRoad, DevelopersCanUnlockAllChapters)
{
    ChapterModel::UnlockAllChapter();
    EXPECT_TRUE(ChapterModel::IsAllUnlock());
}

TEST_F(ChapterRoad, LeavingTheIslandCompletesAMerge)
{
    constexpr int32_t hatchling = 55002;
    while (PlayerData::Level() < 5) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    Step(4);
    driver->Drag(*MapScript::Place("thing:55001:3"), *MapScript::Place("thing:55001:2"), 0.2);
    driver->Tap("MainUI/chapterButton");
    Step(1);
    ASSERT_TRUE(Visible("ChapterSelectUI"));
    GoHome();
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(hatchling), 1);
    EXPECT_TRUE(TaskModel::CurrentTaskList()[0]->IsCompleted());
    EXPECT_EQ(DifferenceAtTheServer(server), "");
}

TEST_F(ChapterRoad, DestroyedThingsStayDestroyedWhenThePlayerLeavesAtOnce)
{
    while (PlayerData::Level() < 6) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    Step(4);
    const int32_t egg = 55001, eggs = MapMgr::GetMapObjectEntityCountByID(egg);
    ObjectSale::Destroy(*MapMgr::GetMapObjectEntityByID(egg));
    driver->Tap("MainUI/chapterButton");
    Step(1);
    ASSERT_TRUE(Visible("ChapterSelectUI"));
    GoHome();
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(egg), eggs - 1);
    EXPECT_EQ(DifferenceAtTheServer(server), "");
}

TEST_F(ChapterRoad, TheListOpensOnlyWhenAllLightHasLanded)
{
    while (PlayerData::Level() < 5) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    Step(4);
    MapMgr::CreatPurificationPowerLogic({10, 10}, MapMgr::GetWorldPosByPoint({10, 10}), 70101, 1);
    ASSERT_TRUE(MapMgr::IsPurifying());
    Tap("MainUI/chapterButton");
    EXPECT_FALSE(Visible("ChapterSelectUI"));
    Step(5);
    Tap("MainUI/chapterButton");
    EXPECT_TRUE(Visible("ChapterSelectUI"));
}

TEST_F(ChapterRoad, ATapOnALockedChapterCancelsTheTapBefore)
{
    while (PlayerData::Level() < 5) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    Tap("MainUI/chapterButton");
    Step(1);
    for (const char* island : {"ChapterSelectUI/row_5/itemButton", "ChapterSelectUI/row_7/itemButton"}) {
        driver->Tap(island);
    }
    Step(2);
    EXPECT_FALSE(Visible("ChapterSelectUI/startButton"));
}

TEST_F(ChapterRoad, QuickTapsAndShortDragsDoNotDelayTheDialog)
{
    while (PlayerData::Level() < 5) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    Tap("MainUI/chapterButton");
    Step(1);
    const engine::Vec2 island = driver->PlaceOf("ChapterSelectUI/row_5/itemButton");
    for (int tap = 0; tap < 3; tap++) {
        driver->Tap(island);
        Step(0.15);
    }
    EXPECT_TRUE(Visible("ChapterSelectUI/startButton"));
    Tap("ChapterSelectUI/generalChapterInterface/closeButton");
    driver->Tap(island);
    driver->Drag(island, island + engine::Vec2(30, 0), 0.1);
    Step(0.5);
    EXPECT_TRUE(Visible("ChapterSelectUI/startButton"));
}

TEST_F(ChapterRoad, TheBackButtonIsBlockedWhileAChapterStarts)
{
    Choose(1);
    driver->Tap("ChapterSelectUI/startButton");
    driver->Tap(driver->PlaceOf("ChapterSelectUI/backBaseCampButton"));
    Step(3);
    EXPECT_TRUE(Visible("ChapterSceneUI"));
    EXPECT_FALSE(Visible("MainUI"));
}

TEST_F(ChapterRoad, BoughtStaminaStartsOnlyTheChapterItWasMeantFor)
{
    TutorialModel::SkipChooseTutorial(TutorialSection::APNotEnough);
    ChapterModel::ChapterDBDataDict().At(1)->pass_count = 1;
    constexpr int32_t shop = 0;
    for (int32_t seen : {2, shop, 1}) {
        SCOPED_TRACE(seen);
        PlayerData::SetCurrentAP(1);
        PlayerData::SetCurrentGem(100);
        UIMgr::HideAllUI();
        UIMgr::ShowUI(UIDef::MainUI);
        Step(1);
        Choose(1);
        SetOut();
        driver->Tap("APNotEnoughUI/diamondButton");
        // The player taps something else before the server answers.
        seen == shop ? void(UIMgr::ShowUI(UIDef::ShopUI)) : MapMgr::SetCurrentChapterIndex(seen);
        Step(2);
        EXPECT_LT(PlayerData::CurrentGem(), 100);
        EXPECT_EQ(Visible("ChapterSceneUI"), seen == 1);
    }
}

TEST_F(ChapterRoad, GemsDoubleThePrizeOfAChallenge)
{
    constexpr int32_t challenge = 6;
    for (int32_t before = 1; before < challenge; before++) {
        ChapterModel::ChapterDBDataDict().At(before)->pass_count = 1;
    }
    const std::vector<int32_t> prizes = TableDataMgr::GetSingleLevelData(challenge)->challengeReward;
    Choose(challenge);
    Picture("ChallengeStages");
    SetOut();
    ASSERT_TRUE(UIMgr::IsOpen(UIDef::AncientGodGuideUI)) << "nobody explains the first island against the clock";
    Picture("FirstChallenge");
    UIMgr::HideUI(UIDef::AncientGodGuideUI);
    Tap("ChapterSceneUI/checkTaskInterface/closeButton");
    Step(8);
    Win();
    PlayerData::SetCurrentGem(prizes.at(1) + 3);
    size_t balls = TrophyBallMgr::BaseCampTrophyBallList().size();
    Tap("ChapterBillingPageUI/doubleRewaredButton");
    Step(1);
    Picture("ChallengePrize");
    EXPECT_EQ(PlayerData::CurrentGem(), 3);
    Tap("ChapterBillingPageUI/challengeInterface/continueButton");
    Step(2);
    EXPECT_EQ(ChapterModel::ChapterDBDataDict().At(challenge)->str_count, 1) << "not exactly one stage is won";
    EXPECT_EQ(TrophyBallMgr::BaseCampTrophyBallList().size(), balls + 1);
    GoHome();
    EXPECT_EQ(DifferenceAtTheServer(server), "");

    Choose(challenge);
    SetOut();
    Step(8);
    Win();
    for (int look = 0; look < 2; look++) {  // a pulsing prize rests between two pulses, so one look is not enough
        Step(0.5);
        EXPECT_EQ(driver->Find("ChapterBillingPageUI/prize/reward_0")->Scale(), Vec3(1, 1, 1))
            << "the next prize still pulses like the doubled one";
    }
}

TEST_F(ChapterRoad, GoodsBoughtInAChapterStayInTheChapter)
{
    Choose(1);
    SetOut();
    Step(5);
    PlayerData::SetCurrentGold(500);
    auto& offer = *ShopUIModel::GetCurrentLevelShop().at(0);
    ASSERT_TRUE(ShopUIModel::BuyGoods(offer));
    Step(1);
    Win();
    Tap("ChapterBillingPageUI/generalInterface/continueButton");
    Step(2);
    Tap("ChapterBillingPageUI/selectRewardInterface/continueButton");
    Step(0.5);  // else the next tap would be the second one of a double tap, and ignored
    Tap("ChapterBillingPageUI/exitButton");
    Step(5);
    GoHome();
    EXPECT_EQ(DifferenceAtTheServer(server), "");
}

TEST_F(ChapterRoad, ReadingTheStoryAgainShowsTheHintsAgain)
{
    Choose(1);
    ChapterModel::ChapterDBDataDict().At(1)->pass_count = 1;
    SetOut();
    Step(5);
    EXPECT_FALSE(Visible("ChapterTipHandObject"));
    UIMgr::ShowUI(UIDef::AncientGodGuideUI);
    for (int page = 0; page < 9 && UIMgr::IsOpen(UIDef::AncientGodGuideUI); page++) {
        Step(8);
        Tap(Visible("AncientGodGuideUI/endButton") ? "AncientGodGuideUI/endButton" : "AncientGodGuideUI/rightButton");
    }
    Step(1);
    EXPECT_TRUE(Visible("ChapterTipHandObject"));
}

TEST_F(ChapterRoad, WordsOverTheTulipsStayUntilThePlayerSendsADragon)
{
    for (int32_t won : {1, 2}) ChapterModel::ChapterDBDataDict().At(won)->pass_count = 1;
    Choose(3);
    SetOut();
    constexpr int32_t egg = 50301, tulip = 20104, doubleTapText = 30300032;
    auto areShown = [] {
        const auto texts = Scene::Root()->GetAllWithin<Label>(Node::Hidden::Skip);
        return std::ranges::count(texts, L10NMgr::GetText(doubleTapText), &Label::Text) > 0;
    };
    MapMgr::RemoveMapObjectEntityByID(egg);
    Step(0.5);
    EXPECT_TRUE(areShown());
    HarvestSource& harvest = MapMgr::GetMapObjectEntityByID(tulip)->harvest;
    for (int second = 0; second < 90 && harvest.CurrentCollectMount() == harvest.CurrentMaxCollectMount(); second++) {
        Step(1);
    }
    EXPECT_TRUE(areShown()) << "the dragon came by itself";
    const bool areGone = Until([&] {
        harvest.FindOneMonsterCollect();  // again and again, because all dragons may be busy
        return !areShown();
    });
    EXPECT_TRUE(areGone);
}

TEST_F(ChapterRoad, AHintWaitsWhenAnObjectAppearsOrDisappears)
{
    for (int32_t won : {1, 2}) ChapterModel::ChapterDBDataDict().At(won)->pass_count = 1;
    Choose(3);
    SetOut();
    constexpr Point free{6, 4};
    for (bool appears : {true, false}) {
        for (int second = 0; second < 30 && !Visible("ChapterTipHandObject"); second++) Step(1);
        ASSERT_TRUE(Visible("ChapterTipHandObject"));
        appears ? void(MapMgr::AddMapObjectOnGrid(free, 20101)) : MapMgr::RemoveMapObjectEntity(free);
        Step(0.1);
        EXPECT_FALSE(Visible("ChapterTipHandObject")) << "appears: " << appears;
    }
}

}  // namespace
