#include "game/devtools/console/DeviceConsoleModel.h"

#include <thread>

#include "engine/core/Log.h"
#include "game/boot/LoadGameDataMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/devtools/BuildGrid_Test.h"
#include "game/features/raids/SegmentChangeUI.h"
#include "game/map/input/FingerMgr.h"
#include "game/map/MapMgr.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestLog.h"

using Model = DeviceConsoleModel;

void LookAround() { Debug::LogFormat("first"); }

TEST(DeviceConsole, KeepsTheLinesOfEveryThread)
{
    TestGame game;
    engine::Log::Hook hook = Model::LogMessageReceivedThreadedCallBack();
    engine::Log::SetHook(hook);
    engine::Guard("a look", LookAround);  // nearly all code runs in a Guard
    engine::Log::SetHook(nullptr);
    std::thread([&] { hook("second", "calls", engine::LogLevel::Error); }).join();
    game.Step(0.1);
    ASSERT_EQ(Model::LogCacheList().size(), 2u);
    EXPECT_TRUE(Model::LogCacheList()[0].stackTrace.starts_with("LookAround")) << Model::LogCacheList()[0].stackTrace;
    EXPECT_EQ(Model::LogCacheList()[1].condition, "second");
    Model::ClearLog();
    hook("third", "", engine::LogLevel::Log);
    game.Step(0.1);
    ASSERT_EQ(Model::LogCacheList().size(), 1u);
    EXPECT_EQ(Model::LogCacheList()[0].index, 2);
    EXPECT_NE(Model::WholeLog().find("Log编号1\nsecond\ncalls\n"), std::string::npos);
}

TEST(DeviceConsole, CommandsCheckTheirParametersAndChangeTheGame)
{
    SmallMap game({"...", "...", "..."});
    game.Build();
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    EXPECT_EQ(Model::GetParamTypeDescriptionList("AddItem+1"), std::vector<std::string>{"int"});
    for (auto [command, text] :
         {std::pair("AddItem+1", "abc"), {"AddItem+1", "20101x"}, {"AddItem", "20101"}, {"ChapterWin", "20101"}}) {
        Model::RunAndCheckCommand(command, {text});
    }
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(20101), 0);
    Model::RunAndCheckCommand("AddItem+1", {"20101"});
    Model::RunAndCheckCommand("AddBiological+1", {"50103"});
    Model::RunAndCheckCommand("AddBiological+1", {"20101"});  // refused, because 20101 is no dragon
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(20101), 1);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(50103), 1);
}

TEST(DeviceConsole, OpensAfterTwoLongPresses)
{
    TestGame game;
    engine::Log::Hook hook = Model::LogMessageReceivedThreadedCallBack();
    Node* console = game.Show("DeviceConsoleUI");
    for (int i = 0; i < 40; i++) hook(Format("line {0}", i), "Nest::Look", {});
    for (int press = 0; press < 2; press++) {
        EXPECT_FALSE(console->FindBelow("consoleMask")->IsActive());
        FingerMgr::Event_LongPress().Raise(FingerMgrOperation::OperationMap, {});
    }
    game.Step(1);
    game.Picture("DeviceConsole");
    EXPECT_TRUE(console->FindBelow("consoleMask")->IsActive());
}

TEST(DeviceConsole, OpensWhenTwoFingersMoveDownButNotWhenTheyZoom)
{
    using engine::Gestures;
    TestGame game;
    const Node* console = game.Show("DeviceConsoleUI")->FindBelow("consoleMask");
    for (float second : {40.f, -100.f}) {
        const std::pair<int, Vec2> moved[] = {{1, {400, 200}}, {2, {400, 500 + second}}};
        Gestures::Down(1, {400, 300});
        Gestures::Down(2, {400, 500});
        Gestures::Move(moved);
        for (auto [finger, place] : moved) Gestures::Up(finger, place);
        EXPECT_EQ(console->IsActive(), second < 0);
    }
}

TEST(DeviceConsole, ASearchForObjectsCanBeRefinedByTypingOn)
{
    TestGame game;
    game.Show("DeviceConsoleUI")->FindBelow("addItemUI")->SetActive(true);
    game.Tap("addItemUI/button");
    game.Tap("findField");
    for (const char* typed : {"flower", "_3"}) {
        game.driver->Type(typed);
        game.driver->Press(engine::Key::Enter);
        game.Step(0.2);
    }
    game.Picture("AddItem");
    EXPECT_EQ(game.driver->Text("content/row_0/idText"), "20103");
    game.Tap("addItemUI/button");
    EXPECT_EQ(InputField::Focused(), nullptr) << "a hidden field takes what is typed";
}

TEST(BuildGrid, FindsTheNearestFreeCells)
{
    TestGame game;
    auto* grid = game.Show("BuildGrid_Test")->GetWithin<BuildGrid_Test>();
    for (auto& column : grid->mgsArray) column.fill(BuildGrid_Test::Free);
    grid->mgsArray[19][17] = BuildGrid_Test::Blocked;
    auto search = [&](const char* start, const char* shape) {
        grid->node->FindBelow("inputOne")->Get<engine::InputField>()->SetText(start);
        grid->node->FindBelow("inputTwo")->Get<engine::InputField>()->SetText(shape);
        game.Tap("checkButton");
        return grid->allFindPostion;
    };
    using Cells = std::vector<Point>;
    EXPECT_EQ(search("19,19", "3"), (Cells{{19, 19}, {18, 19}, {18, 18}, {19, 18}}));
    const auto* found = grid->node->FindBelow(Point(17, 19).ToString())->Get<engine::Image>();
    EXPECT_EQ(search("19,19", "0"), (Cells{{17, 19}}));
    EXPECT_EQ(found->GetColor(), engine::Color()) << "the place shows before the next press";
    game.Tap("inputOne");
    EXPECT_EQ(found->GetColor(), engine::Color(1, 0, 0));
    game.Picture("BuildGrid");
    EXPECT_EQ(search("19,19", "7"), Cells{});
    EXPECT_EQ(search("here", "0"), Cells{}) << "an invalid start cell changed the result";
}

TEST(UIAnimationBench, PanelsAppearAndDisappearWithTheChosenSettings)
{
    TestGame game;
    Node* bench = game.Show("UIAnimationTest");
    bench->FindBelow("animationTimeInputField")->Get<InputField>()->SetText("1");
    game.driver->Tap("hideButton");
    game.Step(1);
    game.Picture("UIAnimationTest");
    EXPECT_FALSE(game.Visible("tagertPanel"));
    game.driver->Tap("appearButton");
    game.Step(0.2);
    game.Picture("UIAnimationTest");
    EXPECT_GT(bench->FindBelow("tagertPanel")->Scale().x, 0.5);
    EXPECT_LT(bench->FindBelow("tagertPanel")->Get<engine::Group>()->alpha, 0.5f) << "the chosen time does not count";
    EXPECT_NE(bench->FindBelow("tagertPanel")->Angles().z, 0) << "the panel does not turn while it appears";
}

TEST(ChatBench, BubblesFitTheirText)
{
    TestGame game;
    Node* bench = game.Show("ChatTest");
    auto say = [&](const char* words) {
        bench->FindBelow("inputText")->Get<InputField>()->SetText(words);
        game.Tap("sendButton");
        return bench->FindBelow("viewContent")->Children().back()->area->Size();
    };
    Vec2 small = say("你好！"),
         large = say("今天的晚霞很好看，小龙们都在<color=#C05020>海边</color>坐着，谁也不说话。");
    game.Picture("ChatTest");
    EXPECT_GT(large.x, small.x);
    EXPECT_GT(large.y, small.y);
}

TEST(MenuBench, EachButtonHasAPageThatLeadsBack)
{
    TestGame game;
    game.Show("CeShi");
    game.Picture("CeShi");
    for (int page : {0, 1, 2}) {
        game.Tap(std::array{"enterGameButton", "setButton", "vioceButton"}[page]);
        EXPECT_FALSE(game.Visible("enterGameButton"));
        game.Tap(Format("threeGame_{0}/threeBackButton_{0}", page));
        EXPECT_TRUE(game.Visible("enterGameButton"));
    }
}

TEST(RaidBench, TheNumeralOfAGradeAppearsAfterItsBadge)
{
    TestGame game;
    game.Show("PlunderTest");
    PlayerData::SetTrophyCount(500);
    SegmentChangeUI::Open(3000, SegmentChangeUI::Form::Raid);
    auto* numeral = game.driver->Find("SegmentChangeUI/spinData_1")->GetWithin<Label>();
    game.Step(2);
    game.Picture("GradeChanging");
    EXPECT_EQ(engine::Alpha.get(*numeral), 0);
    game.Step(1.5);
    game.Picture("GradeChanged");
    EXPECT_EQ(numeral->Text(), "III");
    EXPECT_EQ(engine::Alpha.get(*numeral), 1);
}

TEST(LinkBench, LogsTheTappedName)
{
    TestGame game;
    auto* words = game.Show("ClickTest")->GetWithin<Label>();
    game.Picture("ClickTest");
    EXPECT_NE(words->Text().find("老船长"), std::string::npos);
    words->linkClicked.Raise("3");
    EXPECT_TRUE(TestLog::Lines().back().text.ends_with("点击了 老船长  id:3"))
        << "the link has the wrong number; empty lines must not count";
}

TEST(CollectionBench, TheSameSeedGivesTheSameResult)
{
    TestGame game;
    game.Show("CollectionTest");
    std::string drawn[2];
    for (std::string& all : drawn) {
        const size_t before = TestLog::Lines().size();
        game.Tap("drawButton");
        for (size_t i = before; i < TestLog::Lines().size(); i++) {
            const std::string& line = TestLog::Lines()[i].text;
            if (size_t at = line.find("min:"); at != line.npos) all += line.substr(at) + "\n";
        }
    }
    EXPECT_NE(drawn[0].find("random_action:ClickNormalCount"), std::string::npos);
    EXPECT_EQ(drawn[0], drawn[1]);
}

TEST(TestChapter, OpensFromTheConsoleAndLeadsBackToTheIsland)
{
    TestGame game;
    LoadGameDataMgr::InitFromGameServer();
    game.Step(0.1);
    game.Show("MainUI");
    ASSERT_TRUE(game.Until([] { return !MapMgr::IsMapInitialzeLoading(); }));
    game.Show("DeviceConsoleUI")->FindBelow("testChapterButton")->Get<Button>()->Click();
    game.Step(1);
    EXPECT_EQ(GlobalVariable::GameState(), GameState::TestChapter);
    EXPECT_FALSE(UIMgr::IsOpen("MainUI")) << "the island is still open";
    EXPECT_GT(MapMgr::EntityMapObjectDic().Size(), 3u);
    game.Tap("exitButton");
    EXPECT_EQ(GlobalVariable::GameState(), GameState::MainSceneMode);
    EXPECT_TRUE(UIMgr::IsOpen("MainUI"));
}
