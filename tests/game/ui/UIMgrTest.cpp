#include "game/ui/UIMgr.h"

#include "engine/core/Format.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "game/ui/dialogs/TipInfoUICtrl.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

namespace {

std::string calls;  // what panels and listeners were told, as "a:show a:Shown "

class CallsUI : public UIBase {
public:
    void OnCreate() override { Note("create"); }
    void OnShow() override { Note("show"); }
    void OnHide() override { Note(node->IsActive() ? "hide while active" : "hide"); }
    void OnBecameTopCauseByOtherUIClose() override { Note("top"); }
    void OnSetActiveTrue() override { Note("active"); }
    void Note(std::string what) { calls += Name() + ":" + what + " "; }
};
COMPONENT(CallsUI)

class UIMgrTest : public testing::Test {
protected:
    UIMgrTest()
    {
        engine::Templates::Read("panel a class=CallsUI\npanel b class=CallsUI\npanel c class=CallsUI\n", "test");
        calls.clear();
        auto note = [](const char* what) {
            return [what](UIBase* panel) { calls += engine::Format("{0}:{1} ", panel->Name(), what); };
        };
        UIMgr::Event_UICreated().Add(note("Created"));
        UIMgr::Event_UIShow().Add(note("Shown"));
        UIMgr::Event_UIHide().Add(note("Hidden"));
        UIMgr::Event_UIBecameTopCauseByOtherUIClose().Add(note("Closed"));
    }
    std::string Calls() { return std::exchange(calls, ""); }

    TestGame game;
};

TEST_F(UIMgrTest, NotifiesPanelsAndListenersInOrder)
{
    UIBase* a = UIMgr::ShowUI("a");
    EXPECT_EQ(Calls(), "a:create a:Created a:show a:Shown ");
    EXPECT_EQ(UIMgr::ShowUI("a"), a);
    EXPECT_EQ(Calls(), "");  // the panel was on top already
    UIMgr::ShowUI("b");
    EXPECT_EQ(Calls(), "b:create b:Created b:show b:Shown ");
    UIMgr::HideUI("b");
    EXPECT_EQ(Calls(), "b:hide b:Hidden a:top b:Closed ");
    UIMgr::ShowUI("b");
    EXPECT_EQ(Calls(), "b:show b:Shown ");  // the same panel again, so it is not created
    UIMgr::SetActive("a", false, false);
    EXPECT_TRUE(UIMgr::IsOpen("a"));
    UIMgr::SetActive("a", true, true);
    EXPECT_EQ(Calls(), "a:active ");
}

TEST_F(UIMgrTest, KnowsThePanelsOpenedBeforeAndAfterOne)
{
    UIBase* a = UIMgr::ShowUI("a");
    UIBase* b = UIMgr::ShowUI("b");
    UIBase* c = UIMgr::ShowUI("c");
    UIMgr::HideUI(b);
    EXPECT_EQ(a->NextUI(), c);
    EXPECT_EQ(c->PreviousUI(), a);

    UIMgr::ShowUI("a");  // the open panel comes to the front
    EXPECT_EQ(a->PreviousUI(), c);
    EXPECT_EQ(c->PreviousUI(), nullptr);
    UIMgr::HideUI("a");
    EXPECT_FALSE(UIMgr::IsOpen("a")) << "a closed panel still counts as open";
    EXPECT_EQ(UIMgr::CurrentUI(), c);
}

TEST_F(UIMgrTest, GoesBackToAnOpenPanelOnly)
{
    UIBase* a = UIMgr::ShowUI("a");
    UIMgr::ShowUI("b");
    UIMgr::ShowUI("c");
    UIMgr::BackwardToUI("a");
    EXPECT_EQ(UIMgr::CurrentUI(), a);
    UIMgr::BackwardToUI("b");
    UIMgr::BackwardToUI("nowhere");
    EXPECT_TRUE(TestLog::Contains("回退目标不存在: b"));
    EXPECT_TRUE(TestLog::Contains("回退目标不存在: nowhere"));
    EXPECT_EQ(UIMgr::CurrentUI(), a);
    for (const auto& name : {UIDef::NetErrorUI, UIDef::ReConnectUI, UIDef::AutoReconnectUI}) {
        UIMgr::ShowUI("b");
        UIBase* error = UIMgr::ShowUI(name);
        UIMgr::BackwardToUI("a");
        EXPECT_EQ(UIMgr::CurrentUI(), error) << "a notice closed that the player or the game has to answer first";
        EXPECT_EQ(error->PreviousUI(), a);
        error->Hide();
    }
    UIMgr::ShowUI(UIDef::NetErrorUI);
    UIMgr::ShowUI(UIDef::ReConnectUI);
    UIMgr::BackwardToUI("a");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::NetErrorUI)) << "an error closed because another notice lay over it";
    UIMgr::HideAllUI();
    EXPECT_EQ(UIMgr::CurrentUI(), nullptr);
}

TEST_F(UIMgrTest, SurvivesUnknownAndDestroyedPanels)
{
    EXPECT_EQ(UIMgr::ShowUI("nowhere"), nullptr);
    EXPECT_TRUE(TestLog::Contains("要创建的UI不存在: nowhere"));
    UIMgr::ShowUI("a");
    UIMgr::ShowUI("b");
    UIMgr::HideUI("nowhere");
    EXPECT_TRUE(TestLog::Contains("试图Hide不在实例字典中的UI: nowhere最上层的UI: b"));
    UIMgr::DestoryUI("b");  // while it is open
    EXPECT_EQ(UIMgr::CurrentUI()->Name(), "a");
    game.Step(0.1);
    EXPECT_TRUE(UIMgr::ShowUI("b"));
}

TEST_F(UIMgrTest, DrawsPanelsByDepthAndNotByOrderOfOpening)
{
    struct {
        std::string_view panel;
        int depth;
    } rows[] = {{"MainUI", 1000}, {"PlunderRewardUI", 1101}, {"ConfirmUI", 6001}, {"QuitGameUI", 6002},
                {"a", 0},         {"MonsterDetailUI", 0},    {"mainui", 0}};
    for (const auto& row : rows) EXPECT_EQ(UIDef::GetDepth(row.panel), row.depth) << row.panel;
    EXPECT_EQ(UIDef::GetDepth(UIDef::RewardShowUI), 1101);

    auto* canvas = UIMgr::ShowUI(UIDef::QuitGameUI)->node->Get<engine::Canvas>();
    EXPECT_EQ(canvas->Order(), 6002);
    EXPECT_EQ(canvas->GetCamera(), UIMgr::UICamera());

    engine::Templates::Read("panel own class=CallsUI,Canvas order=1001", "test");
    EXPECT_EQ(UIMgr::ShowUI("own")->node->Get<engine::Canvas>()->Order(), 1001);
}

// A window that shrinks away when it is closed, over another one with a button at the same place.
TEST_F(UIMgrTest, ADoubleTapOnACloseButtonReachesOnlyAnotherCloseButtonBehindIt)
{
    struct {
        const char* behind;
        double pause;
        float beside;
        bool isReached;
    } cases[] = {{"buy", 0.05, 0, false}, {"buy", 0.15, 0, false}, {"buy", 0.4, 0, false},
                 {"buy", 0.6, 0, true},   {"buy", 0.15, 90, true}, {"close", 0.15, 0, true}};
    int round = 0;
    for (const auto& test : cases) {
        SCOPED_TRACE(engine::Format("{0} after {1}", test.behind, test.pause));
        std::string below = engine::Format("below{0}", ++round), above = engine::Format("above{0}", round);
        engine::Templates::Read(engine::Format("panel {0}\n  btn {1} 350 200 300 100\n"
                                               "panel {2} class=UIBase grows=/frame\n  img frame 0 0 800 500\n"
                                               "    btn closeButton 350 200 80 80 click=ShrinkAway\n",
                                               below, test.behind, above),
                                "test");
        bool isReached = false;
        game.Show(below)->GetWithin<engine::Button>()->click.Add([&] { isReached = true; });
        game.Show(above);
        game.Step(1);
        engine::Vec2 place = game.driver->PlaceOf(above + "/closeButton");
        game.driver->Tap(place);
        game.Step(test.pause);
        game.driver->Tap(place + engine::Vec2(test.beside, 0));
        EXPECT_EQ(isReached, test.isReached);
        game.Step(1);
        EXPECT_EQ(UIMgr::CurrentUI()->Name(), below);
    }
}

TEST_F(UIMgrTest, APanelThatStillShrinksCanBeOpenedAgain)
{
    game.Show("ModifyNameUI");
    game.driver->Tap("ModifyNameUI/closeButton");
    game.Step(0.1);
    UIMgr::ShowUI("ModifyNameUI");
    game.Step(1);
    EXPECT_TRUE(UIMgr::IsOpen("ModifyNameUI"));
}

TEST_F(UIMgrTest, EscapeClosesWhatTheMouseCouldClose)
{
    auto press = [&]() -> std::string {
        game.driver->Press(engine::Key::Escape);
        game.Step(0.1);
        return UIMgr::CurrentUI() ? UIMgr::CurrentUI()->Name() : "";
    };
    game.Show("ModifyNameUI");
    game.Show("DescribeUI");
    engine::Templates::Read("panel mask class=Canvas layer=UI sorting=UI order=3000\n  img dark 0 0 5000 5000\n",
                            "test");
    engine::Node* mask = engine::Templates::Make("mask", engine::Scene::Root());
    game.Step(0.1);
    EXPECT_EQ(press(), "DescribeUI") << "the key passed a mask";
    mask->Destroy();
    EXPECT_EQ(press(), "ModifyNameUI");
    for (const char* window : {"ModifyNameIntroduceUI", "MailUI"}) {
        game.Show(window);
        for (int quick = 0; quick < 3; quick++) press();  // the mail closes at once, the others shrink away
        game.Step(1);
        EXPECT_FALSE(UIMgr::CurrentUI()) << window;
    }
    EXPECT_EQ(press(), "QuitGameUI");
    EXPECT_EQ(press(), "");

    std::string answers;
    auto* question = UIMgr::ShowUI<TipInfoUICtrl>(UIDef::TipInforUI);
    question->SetDetail("", "", [&] { answers += "yes"; }, [&] { answers += "no"; });
    EXPECT_EQ(press() + answers, "") << "the question was answered";
}

TEST_F(UIMgrTest, EnterPressesTheOnlyButtonUnlessItCostsSomething)
{
    const std::string ok = "  btn ok 0 0 200 80\n    txt words 0 0 100 40 text=a style=green\n";
    const std::string buy = "  btn buy 0 100 200 80\n    txt words 0 0 100 40 text=b style=gold\n";
    const std::string go = "  btn go 0 200 200 80 enter=true\n", cross = "  btn closeButton 300 0 80 80\n";
    const std::pair<std::string, std::string> cases[] = {{ok + cross, "ok"},
                                                         {buy + cross, ""},
                                                         {ok + buy, ""},
                                                         {ok + buy + go, "go"},
                                                         {ok + "  input name 0 200 300 60\n", ""}};
    std::string pressed;
    engine::Button::Event_Clicked().Add([&](engine::Button& button) { pressed += button.node->Name(); });
    for (const auto& [buttons, expected] : cases) {
        const std::string name = engine::Format("window{0}", &expected - &cases[0].second);
        engine::Templates::Read(engine::Format("panel {0}\n  img back 0 0 5000 5000\n", name) + buttons, "test");
        UIMgr::ShowUI(name);
        pressed.clear();
        for (double pause : {0.1, 0.5}) {  // the first press was meant for the window before
            game.Step(pause);
            EXPECT_EQ(pressed, "");
            game.driver->Press(engine::Key::Enter);
        }
        game.Step(0.1);
        EXPECT_EQ(pressed, expected) << buttons;
    }
}

TEST_F(UIMgrTest, AQuickSecondEnterPressesNothingThatTheFirstOneHasUncovered)
{
    engine::Templates::Read(
        "panel sea\n  btn sail 0 0 200 80 enter=true\n"
        "  img tip 0 0 5000 5000\n    btn ok 0 0 200 80\n      txt words 0 0 100 40 text=a style=green\n",
        "test");
    engine::Node* tip = game.Show("sea")->Find("tip");
    tip->GetWithin<engine::Button>()->click.Add([&] { tip->SetActive(false); });
    std::string pressed;
    engine::Button::Event_Clicked().Add([&](engine::Button& button) { pressed += button.node->Name() + " "; });
    game.Step(1);
    for (double pause : {0.2, 0.3, 0.2}) {
        game.driver->Press(engine::Key::Enter);
        game.Step(pause);
    }
    EXPECT_EQ(pressed, "ok sail ");
    EXPECT_FALSE(tip->IsActive());
}

TEST_F(UIMgrTest, EscapeEndsTheTypingAndThenAsksTheDevice)
{
    game.Show("ModifyNameUI");
    game.Tap("ModifyNameUI/inputFiled");
    game.driver->Type("Ann");
    int questions = 0;
    UIMgr::SetNativeQuitDialog([&] { return ++questions > 0; });
    for (int expected : {0, 1}) {
        game.driver->Press(engine::Key::Escape);
        game.Step(1);
        EXPECT_EQ(questions, expected);
        EXPECT_TRUE(UIMgr::IsOpen("ModifyNameUI"));
    }
}

}  // namespace
