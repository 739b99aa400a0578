#include "engine/audio/Voice.h"
#include "engine/desktop/Device.h"
#include "engine/scene/Area.h"
#include "engine/ui/Canvas.h"
#include "game/analytics/GuideLogUpLoad.h"
#include "game/analytics/ReportedEvents.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/devtools/TutorialAuthoring.h"
#include "game/features/tutorial/FingerAnimation.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/features/tutorial/TutorialTrigger.h"
#include "game/features/tutorial/TutorialUIDataEditor.h"
#include "game/features/tutorial/TutorialUIModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/input/DragObjectMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/map/records/ObjectReport.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/CommonRows.h"
#include "game/tables/PlayerRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

using enum TutorialSection;
using Model = TutorialModel;

namespace {

constexpr const char* next = "GuidanCanvasUI/right";
constexpr const char* last = "GuidanCanvasUI/end";

// A new player on the first island, with the tutorial at its beginning.
struct Newcomer : TestGame {
    Newcomer()
    {
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        Model::InitTutorialData("");  // begins the tutorial anew, because the server stores its progress
        Begin();
    }
    void Enter()
    {
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        Begin();
    }
    void Begin()
    {
        Show("MainUI");
        while (MapMgr::IsMapInitialzeLoading()) Step(0.1);
        Step(0.1);
    }
    void Listen(const char* button)
    {
        Step(5);
        driver->Tap(button);
        Step(0.5);
    }
    // Drags the egg as the tutorial's hand shows it.
    void FollowTheHand()
    {
        driver->Drag(OnScreen({8, 2}), OnScreen({7, 2}), 0.5);
        Step(2);
    }
    bool IsHatched() const { return MapMgr::GetMapObjectEntityCountByID(TutorialMgr::DRAGON_ID) == 1; }
};

// A trigger of the step with number 10, on a panel that has just opened.
TutorialTrigger& AddTrigger(Newcomer& game, const char* action)
{
    auto* trigger = game.Show("UrgentAnnouncementUI")->Add<TutorialTrigger>();
    trigger->intervalId = int32_t(Save);
    trigger->index = 10;
    trigger->action = action;
    return *trigger;
}

}  // namespace

TEST(Tutorial, LeadsANewcomerThroughTheFirstMerge)
{
    Newcomer game;
    EXPECT_EQ(Model::GetSectionIndex(Save), 10);
    game.driver->Drag(OnScreen({8, 2}), OnScreen({7, 2}), 0.5);
    EXPECT_TRUE(MapMgr::GetMapGridData(8, 2)->entity) << "the egg moved during the captain's first words";
    game.Listen(next);
    game.Listen("GuidanCanvasUI/left");
    EXPECT_EQ(Model::GetSectionIndex(Save), 10) << "the captain did not repeat his first words";
    game.Listen("GuidanCanvasUI/left");
    EXPECT_EQ(Model::GetSectionIndex(Save), 10) << "the tutorial went back behind its first step";
    game.Picture("tutorial_first_words");
    for (int press = 0; press < 2; press++) {  // the second one while the captain still speaks
        game.driver->Press(engine::Key::Escape);
        game.Step(0.5);
    }
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::QuitGameUI));
    game.Step(4);
    game.Picture("tutorial_second_words");
    EXPECT_EQ(Model::GetSectionIndex(Save), 15);
    game.driver->Press(engine::Key::Enter);
    game.Step(0.5);
    EXPECT_EQ(Model::GetSectionIndex(Save), 20);

    engine::Vec3 view = CameraGestureMgr::Instance()->CameraPosition();
    game.driver->Drag({300, 300}, {600, 500});
    EXPECT_EQ(CameraGestureMgr::Instance()->CameraPosition(), view) << "the player moved the eggs out of sight";
    CameraGestureMgr::Instance()->MoveCameraInstant({2, 2, 0});  // as the game does to show another place
    game.Step(0.1);
    EXPECT_EQ(CameraGestureMgr::Instance()->CameraPosition(), view);
    game.Step(1);
    game.Picture("tutorial_drag");
    game.driver->Drag(OnScreen({8, 2}), OnScreen({9, 1}), 0.5);
    game.Step(2);
    EXPECT_FALSE(Model::IsTutorialComplete(Save)) << "the egg moved away from the others, which ended the lesson";
    game.driver->Tap(OnScreen({8, 2}));
    game.Step(0.5);
    game.driver->Tap(OnScreen({8, 2}) + engine::Vec2(0, 70));  // also lit, but above the egg
    game.Step(1);
    EXPECT_FALSE(Model::IsTutorialComplete(Save)) << "two taps moved the egg and ended the lesson";
    game.FollowTheHand();
    EXPECT_TRUE(game.IsHatched());
    EXPECT_TRUE(Model::IsTutorialComplete(Save));
    EXPECT_FALSE(TutorialUIModel::IsUIActive(Save));

    game.Restart();
    game.Enter();
    EXPECT_TRUE(Model::IsTutorialComplete(Save));
    game.Step(2);
    EXPECT_FALSE(TutorialUIModel::IsUIActive(Save));
}

TEST(Tutorial, TheFirstEggMayBeDroppedOntoTheOthersOrBesideThem)
{
    for (Point cell : {Point(7, 4), Point(8, 4)}) {
        Newcomer game;
        game.Listen(next);
        game.driver->Tap(OnScreen({8, 2}));
        game.Step(0.5);
        game.driver->Drag(OnScreen({8, 2}), OnScreen(cell), 0.5);
        game.Step(2);
        EXPECT_TRUE(game.IsHatched()) << cell.ToString();
    }
}

TEST(Tutorial, ATapOnTheEggEndsTheCaptainsWordsAboutIt)
{
    Newcomer game;
    engine::Device::Get().screen = {900, 1200};  // a shape in which the map is larger than the canvas
    game.Listen(next);
    game.driver->Tap(OnScreen({8, 2}));
    game.Step(0.5);
    game.FollowTheHand();
    EXPECT_TRUE(game.IsHatched());
}

TEST(Tutorial, OnlyTheHoleTakesTouchesAlsoWhileTheDarkAreaClosesOntoIt)
{
    Newcomer game;
    game.Step(5);
    game.driver->Tap(next);
    game.driver->Tap({300, 300});
    EXPECT_EQ(Model::GetSectionIndex(Save), 15) << "a tap beside the egg ended the captain's words about it";
}

TEST(Tutorial, GoesOnWhereItWasInterrupted)
{
    Newcomer game;
    game.Listen(next);
    game.Restart();
    game.Enter();
    EXPECT_EQ(Model::GetSectionIndex(Save), 15);
    game.driver->Tap(OnScreen({8, 2}));  // the egg of which the captain still speaks
    EXPECT_EQ(Model::GetSectionIndex(Save), 20);
    game.Restart();
    game.Enter();
    game.Step(0.5);
    game.FollowTheHand();
    EXPECT_TRUE(game.IsHatched());
}

TEST(Tutorial, ReadsProgressWhoseNumbersAreText)
{
    Newcomer game;
    for (const char* saved : {R"({"VERSION":1,"Save":"15"})", R"({"VERSION":"1","Save":15})"}) {
        Model::InitTutorialData(saved);
        EXPECT_EQ(Model::GetSectionIndex(Save), 15) << saved;
    }
}

TEST(Tutorial, SkipsTheFirstSectionIfItIsImpossibleOrNotNeeded)
{
    const std::pair<const char*, std::function<void(Newcomer&)>> troubles[] = {
        {"progress of another version", [](Newcomer&) { Model::InitTutorialData(R"({"VERSION":"7","Save":10})"); }},
        {"progress that is no text of ours", [](Newcomer&) { Model::InitTutorialData("{{{"); }},
        {"progress with a word for a number",
         [](Newcomer&) {
             ExpectException("a whole number");
             Model::InitTutorialData(R"({"VERSION":"1","Save":"ten"})");
         }},
        {"an egg that is gone", [](Newcomer&) { MapMgr::RemoveMapObjectEntity({7, 3}); }},
        {"something where the eggs are to meet, which cannot be pushed aside",
         [](Newcomer&) { MapMgr::AddMapObjectOnGrid({7, 2}, 71301); }},
        {"a player who has come further",
         [](Newcomer&) {
             PlayerData::SetTaskStar(1);
             Model::SetStep(Save, 15);
         }},
        {"a player who has come further by something else",
         [](Newcomer&) {
             PlayerData::SetTaskStar(1);
             Model::SetStep(PurificationHouse, 20010);
         }},
    };
    for (const auto& [name, happen] : troubles) {
        SCOPED_TRACE(name);
        Newcomer game;
        happen(game);
        game.Step(0.5);
        EXPECT_TRUE(Model::IsTutorialComplete(Save));
        EXPECT_FALSE(TutorialUIModel::IsUIActive(Save));
        EXPECT_FALSE(Model::IsTutorialLockAndNotComplete(DailyChest)) << "the next section is still locked";
        EXPECT_EQ(CameraGestureMgr::Event_CheckTutorailOver().Raise(), true);
    }
}

TEST(Tutorial, AHoleWaitsUntilNoPanelIsOpen)
{
    Newcomer game;
    game.Show("UrgentAnnouncementUI");
    game.Listen(next);
    EXPECT_EQ(Model::GetSectionIndex(Save), 15);
    game.Tap("UrgentAnnouncementUI/closeButton");
    EXPECT_FALSE(UIMgr::IsOpen("UrgentAnnouncementUI"));
    game.Listen(last);
    EXPECT_EQ(Model::GetSectionIndex(Save), 20);
}

TEST(Tutorial, ATriggerCallsItsMethodWhenTheTargetIsPressed)
{
    Newcomer game;
    AddTrigger(game, "Hide").whetherGoStep = false;
    game.Step(0.1);
    TutorialUIDataEditor::Event_GuideFeedback().Raise(Save, 10);
    EXPECT_FALSE(UIMgr::IsOpen("UrgentAnnouncementUI"));
    EXPECT_EQ(Model::GetSectionIndex(Save), 10);
}

TEST(Tutorial, ATriggerWhoseMethodIsMissingDoesNotLeadToTheNextStep)
{
    Newcomer game;
    TutorialTrigger& trigger = AddTrigger(game, "Vanished");
    TutorialUIDataEditor::Event_GuideFeedback().Raise(Save, 10);
    EXPECT_EQ(Model::GetSectionIndex(Save), 10);
    trigger.action.clear();
    TutorialUIDataEditor::Event_GuideFeedback().Raise(Save, 10);
    EXPECT_NE(Model::GetSectionIndex(Save), 10);
}

// A newcomer who has skipped the first section, and with it the first merge.
struct Lessons : testing::Test {
    Newcomer game;
    Lessons()
    {
        Model::SkipChooseTutorial(Save);
        MapMgr::OpenBaseCamp();
        while (MapMgr::IsMapInitialzeLoading()) game.Step(0.1);
        game.Step(2);
    }
};

TEST_F(Lessons, BeginWithWordsThatWaitForATap)
{
    game.Step(45);
    EXPECT_EQ(Model::GetSectionIndex(DailyChest), 20110);
    game.driver->Tap(next);
    EXPECT_EQ(Model::GetSectionIndex(DailyChest), 20120);
    game.Listen("GuidanCanvasUI/left");
    EXPECT_EQ(Model::GetSectionIndex(DailyChest), 20110);
}

TEST_F(Lessons, GoOnWithHintsThatDoNotBlockTheGame)
{
    Model::SetStep(DailyChest, 20140);
    game.Step(31);
    EXPECT_EQ(Model::GetSectionIndex(DailyChest), 20150);
    game.Step(4);
    game.Picture("tutorial_hint");
    game.FollowTheHand();
    EXPECT_TRUE(game.IsHatched());
    game.Tap("MainUI/shopButton");
    EXPECT_FALSE(game.Visible("GuidanCanvasUI/outLine")) << "the hint hides the prices";
    game.Step(30);
    game.driver->Press(engine::Key::Escape);
    game.Step(0.5);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::ShopUI)) << "the hidden hint keeps the key";
    EXPECT_TRUE(game.Visible("GuidanCanvasUI/outLine"));
    EXPECT_EQ(Model::GetSectionIndex(DailyChest), 20150) << "the hint has ended unseen";
    game.Step(25);
    EXPECT_EQ(Model::GetSectionIndex(DailyChest), 20170) << "the hint does not end by itself";
}

TEST_F(Lessons, ShowHowToSendADragonToABuildingSite)
{
    Model::SetStep(DailyChest, 20140);
    game.Step(1);
    const FingerAnimation& hand = *TutorialUIModel::OverlayOf(DailyChest)->fingerAnimation;
    EXPECT_FALSE(hand.IsActive()) << "there is no dragon yet";
    game.FollowTheHand();
    MapObject& dragon = *MapMgr::ActiveMonsterList().at(0);
    const Vec3 hatched = dragon.node->WorldPosition();
    game.Step(10);
    EXPECT_EQ(dragon.node->WorldPosition(), hatched) << "the dragon flies away from its lesson";
    EXPECT_TRUE(hand.IsActive());
    game.Picture("tutorial_building");
    auto onScreen = [&](Vec2 place) {
        return engine::Canvas::Of(*hand.node)->GetCamera()->WorldToScreen(hand.node->ToWorld(place));
    };
    game.driver->Drag(onScreen(hand.from), onScreen(hand.to), 0.5);
    EXPECT_EQ(dragon.CurrentStatus(), StatusName::MoveToBuild);
    game.Step(0.1);
    EXPECT_FALSE(hand.IsActive()) << "the dragon has been sent already";
    dragon.SwitchStatusToIdle();
    dragon.node->SetWorldPosition(MapMgr::Camera_InitPos + Vec3(0, 100, 0));
    game.Step(0.1);
    EXPECT_FALSE(hand.IsActive()) << "the dragon is out of sight";
}

TEST_F(Lessons, AboutTheShopEndInTheShop)
{
    Model::SetStep(DailyChest, 20210);
    game.Step(4);
    game.Picture("tutorial_shop");
    game.Tap("MainUI/shopButton");
    EXPECT_TRUE(UIMgr::IsOpen("ShopUI"));
    EXPECT_FALSE(game.Visible("GuidanCanvasUI/outLine"));
    EXPECT_EQ(Model::GetSectionIndex(DailyChest), 20220);
}

TEST_F(Lessons, PointAtTheirButtonsInWindowsOfEachShape)
{
    for (auto [step, button] : {std::pair{20210, "MainUI/shopButton"}, {20250, "MainUI/chapterButton"}}) {
        Model::SetStep(DailyChest, step);
        for (engine::Vec2 window : {engine::Vec2{1334, 750}, {960, 1080}, {2560, 1080}}) {
            engine::Device::Get().screen = window;
            game.Step(2);
            engine::Vec2 beside = game.driver->PlaceOf("GuidanCanvasUI/point") - game.driver->PlaceOf(button);
            EXPECT_LT(beside.Length(), 30) << button << " in a window " << window.x << " pixels wide";
        }
    }
}

TEST_F(Lessons, CanPointAtAPlaceOnTheMap)
{
    Model::SetStep(DailyChest, 20210);
    game.Step(2);
    const engine::Vec3 place = MapMgr::GetWorldPosByPointCenter({7, 3});
    TutorialUIModel::ChangeClickPostion(DailyChest, place, place);
    EXPECT_LT((game.driver->PlaceOf("GuidanCanvasUI/point") - OnScreen({7, 3})).Length(), 30);
}

TEST_F(Lessons, ATapOnTheWordsOnlyCompletesThem)
{
    Model::SetStep(DailyChest, 21010);
    game.Step(1);
    for (int tap = 0; tap < 2; tap++) game.driver->Tap(game.driver->PlaceOf("GuidanCanvasUI/outLine"));
    EXPECT_EQ(Model::GetSectionIndex(DailyChest), 21010);
    game.driver->Tap(last);
    EXPECT_EQ(Model::GetSectionIndex(DailyChest), 20240);
}

TEST_F(Lessons, AKeyFirstCompletesTheWordsAndThenLeadsOn)
{
    for (engine::Key key : {engine::Key::Escape, engine::Key::Enter}) {
        Model::SetStep(DailyChest, 21010);
        game.Step(1);
        game.driver->Press(key);
        game.Step(0.5);
        EXPECT_EQ(Model::GetSectionIndex(DailyChest), 21010);
        game.driver->Press(key);
        game.Step(0.1);
        EXPECT_EQ(Model::GetSectionIndex(DailyChest), 20240);
    }
}

TEST_F(Lessons, AboutTheBoatEndWithItsGift)
{
    Deeds::Tell({Deed::Created, MapObject::OBJECT_ID_DAILY_CHEST_ITEM});
    Model::SetStep(DailyChest, 21010);
    game.Step(0.1);
    EXPECT_EQ(Model::GetSectionIndex(DailyChest), 20240) << "the captain points at an empty boat";
}

TEST_F(Lessons, AboutAdventuresBeginWhenTheyOpen)
{
    Model::SetStep(DailyChest, 20240);
    game.Step(120);
    EXPECT_FALSE(Model::HasAnyNotCompletedTutorial()) << "nobody shows the player the statue of the seven days";
    while (PlayerData::Level() < 5) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    game.Step(4);
    EXPECT_TRUE(TutorialUIModel::IsUIActive(DailyChest));
    game.Picture("tutorial_adventures");
    MapMgr::CreatPurificationPowerLogic({10, 10}, MapMgr::GetWorldPosByPoint({10, 10}), 70101, 1);
    game.Tap("MainUI/chapterButton");
    EXPECT_TRUE(TutorialUIModel::IsUIActive(DailyChest)) << "the captain leaves before the list opens";
    game.Step(5);
    game.Tap("MainUI/chapterButton");
    EXPECT_TRUE(UIMgr::IsOpen("ChapterSelectUI"));
    EXPECT_TRUE(Model::IsTutorialComplete(DailyChest));
}

TEST_F(Lessons, ThatAnOlderVersionHasGivenDoNotComeAgain)
{
    for (const char* saved : {R"({"VERSION":"1","DailyChest":20251})", R"({"VERSION":"1","DailyChest":21011})"}) {
        Model::InitTutorialData(saved);
        EXPECT_TRUE(Model::IsTutorialComplete(DailyChest)) << saved;
    }
}

TEST_F(Lessons, OfSeveralSectionsAreShownInTurn)
{
    Model::UnLockTutorial(UnlockingPlunder);
    for (TutorialSection due : {UnlockingPlunder, DailyChest, UnlockingPlunder}) {
        Model::HideAllSteps();
        Model::CheckToShowTutorial();
        for (TutorialSection section : {UnlockingPlunder, DailyChest}) {
            EXPECT_EQ(TutorialUIModel::IsUIActive(section), section == due) << Model::NameOf(section);
        }
    }
}

TEST_F(Lessons, AboutStaminaSendThePlayerBackToTheIsland)
{
    UIMgr::HideUI("MainUI");
    game.Show("ChapterSelectUI");
    Model::UnLockTutorial(APNotEnough);
    game.Show("APNotEnoughTutorialUI");
    game.Tap("APNotEnoughTutorialUI/confirmButton");
    game.Step(1);
    const TutorialUIDataEditor* hint = TutorialUIModel::OverlayOf(APNotEnough);
    ASSERT_TRUE(hint);
    const auto& canvas = *hint->node->Get<engine::Canvas>();
    game.driver->Tap(canvas.GetCamera()->WorldToScreen(hint->indicating->WorldPosition()));
    game.Step(1);
    EXPECT_TRUE(UIMgr::IsOpen("MainUI"));
    EXPECT_TRUE(Model::IsTutorialComplete(APNotEnough));
}

TEST_F(Lessons, AboutRaidsFollowThePlayersSteps)
{
    Model::UnLockTutorial(UnlockingPlunder);
    struct {
        int32_t filled, offered, step;
    } lineUps[] = {{0, 2, 14060}, {1, 2, 14070}, {2, 2, 14110}, {5, 9, 14110}, {6, 9, 14110}};
    for (const auto& one : lineUps) {
        TutorialMgr::SwitchPlunderLineUpTutorialIndex(one.filled, one.offered);
        EXPECT_EQ(Model::GetSectionIndex(UnlockingPlunder), one.step) << one.filled;
    }

    GlobalVariable::SetGameState(GameState::PlunderMode);
    MapMgr::Event_MapInitialzeLoadFinish().Raise();
    EXPECT_TRUE(Model::IsTutorialUnlockAndNotComplete(PlunderFighting));
    TutorialMgr::SwitchingPlunderState(1, 0);
    EXPECT_EQ(Model::GetSectionIndex(PlunderFighting), 21030);
    TutorialMgr::OnDragEnd();
    TutorialMgr::SwitchingPlunderState(3, 1);
    EXPECT_EQ(Model::GetSectionIndex(PlunderFighting), 21070);
    TutorialMgr::PutMonsterIntoScene();
    TutorialMgr::ChoiceBattleMonster(2);
    EXPECT_EQ(Model::GetSectionIndex(PlunderFighting), 21090);
    TutorialMgr::ChoiceBattleMonster(-1);
    EXPECT_TRUE(Model::IsTutorialComplete(PlunderFighting));

    TutorialMgr::SetPlunderFightingValue(0);
    TutorialMgr::StopFinghtTutorial();
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    MapMgr::Event_MapInitialzeLoadFinish().Raise();
    EXPECT_TRUE(Model::IsTutorialUnlockAndNotComplete(PlunderFail));
    EXPECT_FALSE(Model::IsTutorialUnlockAndNotComplete(PlunderWin));
}

TEST_F(Lessons, AreLoggedOnlyForNewPlayers)
{
    std::string path = engine::Files::Persistent("GuideLog/guideLog.txt");
    ObjectReport report;
    report.AddFloating(TrophyBallMgr::AddTrophyBall(Point(), {20102, 20101}));
    report.Log(GuideLog_MapObjectType::TapOutput);
    constexpr int32_t evilPlant = 71301;
    const Point place = MapMgr::GetPlacableGrids({}, *TableDataMgr::GetSingleMapObjectData(evilPlant)).at(0)->point;
    MapMgr::AddMapObjectOnGrid(place, evilPlant)->body.DeductionHP(1000);
    GuideLogUpLoad::SaveFile();
    std::string log = engine::Files::Read(path).value_or("");
    std::string line = log.substr(0, log.find('\n'));
    EXPECT_EQ(std::ranges::count(line, '|'), 12) << line;
    EXPECT_TRUE(line.starts_with("1|1|")) << "the line does not begin with player and level: " << line;
    EXPECT_NE(log.find("->20102->20101"), log.npos) << "the content of the loot ball is missing";
    EXPECT_NE(log.find("|208|"), log.npos) << "the destroyed plant is missing";
    engine::Files::Write(path, std::string(2'000'000, ' '));
    GuideLogUpLoad::GuideLogGuideEvent("7");
    GuideLogUpLoad::SaveFile();
    EXPECT_LT(engine::Files::Size(path), 1000) << "the log did not begin anew when it was too large";

    while (PlayerData::Level() < 9) PlayerData::SetCurrentExp(game.Row<RoleExpData>(PlayerData::Level()).exp);
    int64_t before = engine::Files::Size(path);
    GuideLogUpLoad::GuideLogGuideEvent("7");
    GuideLogUpLoad::SaveFile();
    EXPECT_EQ(engine::Files::Size(path), before);
}

TEST(TutorialAuthoring, AChangedStepComesLastInItsFile)
{
    TestGame game;
    std::string file = TutorialAuthoring::DataInput("", {.tutorialId = 7});
    file = TutorialAuthoring::DataInput(file, {.tutorialId = 8});
    file = TutorialAuthoring::DataInput(file, {.tutorialId = 7, .startWaitTime = 2});
    auto steps = engine::FromJson<std::vector<TutorialUIData>>(file);
    ASSERT_EQ(steps.size(), 2u);
    EXPECT_EQ(steps[1].tutorialId, 7);
    EXPECT_EQ(steps[1].startWaitTime, 2);
}

TEST(TutorialAuthoring, ReadsALayoutFromTheScreen)
{
    Newcomer game;
    game.Step(1);
    TutorialUIDataEditor* shown = TutorialUIModel::OverlayOf(Save);
    shown->dialogue->area->SetAnchored({40, 160});
    TutorialUIData now = shown->MergerTutorialUIData(), before = *TutorialUIModel::FindUIdata(Save, 10);
    EXPECT_EQ(now.dialogue.anchoredPosition, "40,160");
    now.dialogue.anchoredPosition = before.dialogue.anchoredPosition;
    EXPECT_EQ(engine::ToJson(now), engine::ToJson(before));
}

TEST(TutorialAuthoring, AsksBeforeAStepIsReplaced)
{
    Newcomer game;
    engine::Templates::Make("DeviceConsoleUI", engine::Scene::Root());
    game.Step(1);
    auto pressF8 = [&] {
        game.driver->Press(engine::Key::F8);
        game.Step(0.5);
    };
    pressF8();
    game.driver->Drag({500, 200}, {540, 240});
    game.driver->Press(engine::Key::Digit3);  // makes it a step in which the captain speaks
    game.Step(0.1);
    EXPECT_TRUE(game.Visible("GuidanCanvasUI/dialogue/icon"))
        << "the captain is missing in a step that had no words before";
    pressF8();
    EXPECT_EQ(game.Text("ConfirmUI/content"), "配置表中已经存在 区间Save 索引10的配置信息，是否替换？");
    EXPECT_EQ(game.Text("ConfirmUI/yesText"), "替换") << "an unnamed button could overwrite the file by mistake";
    game.Tap("ConfirmUI/noButton");
}

TEST(GuidePanels, ShowTheirTextsAndClose)
{
    TestGame game;
    game.Show("APNotEnoughTutorialUI");
    game.Picture("APNotEnoughTutorialUI");
    game.Tap("APNotEnoughTutorialUI/confirmButton");
    EXPECT_FALSE(UIMgr::IsOpen("APNotEnoughTutorialUI"));

    MapMgr::SetCurrentChapterIndex(1);
    TipsData& story = game.Row<TipsData>(1);
    story = {.id = 1, .title = 31900001, .icon = {"guide_hello", "guide_point"}, .desList = {31900011, 31900012}};
    UIMgr::ShowUI(UIDef::AncientGodGuideUI);
    game.Step(0.5);
    const std::string words = game.Text("AncientGodGuideUI/megText");
    game.driver->Tap(engine::Vec2(1122, 75));  // on the button, which is not usable yet: shows the whole text at once
    game.Step(0.1);
    EXPECT_EQ(game.Text("AncientGodGuideUI/megText"), words) << "lines can break elsewhere while letters appear";
    game.Picture("AncientGodGuideUI");
    EXPECT_TRUE(game.Visible("AncientGodGuideUI/rightButton"));
    game.driver->Tap(engine::Vec2(667, 700));
    game.Step(0.5);
    game.driver->Press(engine::Key::Enter);  // the text is complete again, or the button would take no tap
    game.Step(0.1);
    EXPECT_FALSE(game.Visible("AncientGodGuideUI/rightButton"));
    game.Tap("AncientGodGuideUI/endButton");
    EXPECT_FALSE(UIMgr::IsOpen("AncientGodGuideUI"));

    game.Show("EvolutionGuideUI");
    game.Step(3);
    EXPECT_EQ(game.Text("EvolutionGuideUI/slot_0/showLevelOrCountText"), "2/2")
        << "the guide does not show its example as complete";
    game.Picture("EvolutionGuideUI_needs");
    game.Step(1.5);
    game.Picture("EvolutionGuideUI_result");
    EXPECT_EQ(std::ranges::count(engine::Voice::Heard(), "sfx_evolve"), 0) << "it sounds as if a dragon had evolved";
    game.Tap("EvolutionGuideUI/CloseButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::EvolutionaryUI));
}
