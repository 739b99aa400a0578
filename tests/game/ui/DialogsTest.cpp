#include <optional>

#include "engine/core/Format.h"
#include "engine/core/Time.h"
#include "engine/desktop/Device.h"
#include "engine/scene/Area.h"
#include "game/core/PlayerData.h"
#include "game/ui/dialogs/AbnormalInfoUI.h"
#include "game/ui/dialogs/ConfirmUI.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/dialogs/InformUI.h"
#include "game/ui/dialogs/TipInfoUICtrl.h"
#include "game/ui/dialogs/UpdateVersionUI.h"
#include "game/ui/dialogs/VeliskMessageBoxConfirm.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

TEST(Dialogs, ConfirmUIClosesBeforeItCallsBack)
{
    TestGame game;
    for (bool yes : {true, false}) {
        auto* confirm = UIMgr::ShowUI<ConfirmUI>(UIDef::ConfirmUI);
        confirm->SetTitleText("打破护盾");
        confirm->SetContentText("去掠夺别人的岛屿会打破你自己的护盾。\n真的要出发吗？");
        confirm->SetYesButtonText("出发");
        confirm->SetNoButtonText("再想想");
        std::optional<bool> answer;
        confirm->SetCallback([&](bool given) {
            EXPECT_FALSE(UIMgr::IsOpen(UIDef::ConfirmUI));
            answer = given;
        });
        game.Step(1);
        if (yes) game.Picture("ConfirmUI_filled");
        game.Tap(yes ? "ConfirmUI/yesButton" : "ConfirmUI/noButton");
        EXPECT_EQ(answer, yes);
    }
    // When the panel opens the next time, its old texts are gone.
    auto* confirm = UIMgr::ShowUI<ConfirmUI>(UIDef::ConfirmUI);
    for (const char* text : {"title", "content", "yesText", "noText"}) {
        EXPECT_EQ(game.Text(std::string("ConfirmUI/") + text), "") << text;
    }
    confirm->SetNoButtonVisible(false);
    game.Step(1);
    EXPECT_FALSE(game.Visible("ConfirmUI/noButton"));
    game.Tap("ConfirmUI/yesButton");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::ConfirmUI));
}

TEST(Dialogs, InformUIShowsPlayerAndTimeAndStaysOpenBelowAnotherPanel)
{
    TestGame game;
    engine::Time::SetLocal(86400'000, 480);
    auto* inform = UIMgr::ShowUI<InformUI>(UIDef::InformUI);
    int closed = 0;
    inform->SetDetail("连接断开了", "龙岛和服务器失去了联系，请检查网络后再试一次。", [&] { closed++; });
    EXPECT_EQ(game.Text("InformUI/title"), engine::Format("连接断开了({0})", PlayerData::UserID()));
    EXPECT_TRUE(game.Text("InformUI/describe").starts_with("1970-01-02 00:00:00.000\n龙岛"));
    game.Step(1);
    game.Picture("InformUI_filled");

    inform->SetEventTemplateOverDetail("", "b", nullptr);
    EXPECT_FALSE(game.Visible("InformUI/ribbon")) << "the ribbon shows although it is empty";

    inform->SetDetail("a", "b", [&] {
        UIMgr::ShowUI(UIDef::QuitGameUI);
        closed++;
    });
    game.Tap("InformUI/closeBtn");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::InformUI));
    UIMgr::HideUI(UIDef::QuitGameUI);
    game.Tap("InformUI/closeBtn");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::InformUI));
    EXPECT_EQ(closed, 1);
}

TEST(Dialogs, InformUIClosesAboveAPanelThatWasOpenedLater)
{
    TestGame game;
    UIMgr::ShowUI(UIDef::InformUI);
    UIMgr::ShowUI(UIDef::AntiAddictionUI);
    game.Step(1);
    game.Tap("InformUI/closeBtn");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::InformUI));
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::AntiAddictionUI));
}

TEST(Dialogs, TipInforUICallsBackBeforeItClosesAndHidesItsCancelButtonOnce)
{
    TestGame game;
    std::string answers;
    auto note = [&](const char* what) {
        return [&answers, what] { answers += UIMgr::IsOpen(UIDef::TipInforUI) ? what : "too late"; };
    };
    auto open = [&] {
        auto* tip = UIMgr::ShowUI<TipInfoUICtrl>(UIDef::TipInforUI);
        tip->SetDetail("有一场没打完", "上次的掠夺没打完。", note("yes "), note("no "));
        game.Step(1);
        return tip;
    };
    open();
    game.Picture("TipInforUI_filled");
    game.Tap("TipInforUI/confirmButton");
    open();
    game.Tap("TipInforUI/closeBtn");
    open()->SetPlunderWinningDetail("a", "b", note("yes "), note("no "));
    game.Tap("TipInforUI/closeBtn");
    EXPECT_EQ(answers, "yes no yes ");

    auto* tip = UIMgr::ShowUI<TipInfoUICtrl>(UIDef::TipInforUI);
    tip->showCancel = false;
    tip->SetDetail("谢谢", "我们会尽快看一看。", nullptr);
    game.Step(1);
    game.Picture("TipInforUI_single");
    EXPECT_FALSE(game.Visible("TipInforUI/closeBtn"));
    game.Tap("TipInforUI/confirmButton");
    open();
    EXPECT_TRUE(game.Visible("TipInforUI/closeBtn"));
}

TEST(Dialogs, AnUpdateIsOfferedUntilThePlayerDeclines)
{
    TestGame game;
    auto* update = UIMgr::ShowUI<UpdateVersionUI>(UIDef::UpdateVersionUI);
    int updates = 0, cancels = 0;
    update->ShowUI([&] { updates++; }, [&] { cancels += !UIMgr::IsOpen(UIDef::UpdateVersionUI); });
    game.Step(1);
    game.Tap("UpdateVersionUI/updateButton");
    game.Tap("UpdateVersionUI/updateButton");
    EXPECT_EQ(updates, 2);
    game.Tap("UpdateVersionUI/cancleButton");
    EXPECT_EQ(cancels, 1);
}

TEST(Dialogs, HelpShowsLongTextsFromTheirBeginning)
{
    TestGame game;
    auto* help = UIMgr::ShowUI<DescribeUI>(UIDef::DescribeUI);
    std::string rules;
    for (int i = 1; i <= 30; i++) {
        rules += engine::Format("{0}. 三个相同的东西合成一个更好的，五个合成两个。想要更多，就攒够五个再合。\n", i);
    }
    help->RefreshUI("怎样合成", rules);
    game.Step(1);
    game.Picture("DescribeUI_filled");
    const engine::Node* text = game.driver->Find("DescribeUI/contentText");
    const engine::Node* view = text->Parent();
    EXPECT_GT(text->area->Size().y, view->area->Size().y);
    EXPECT_NEAR(text->area->WorldCorners()[1].y, view->area->WorldCorners()[1].y, 1e-3);
    game.Tap("DescribeUI/closeButton");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::DescribeUI));
}

TEST(Dialogs, QuittingLeavesTheGame)
{
    TestGame game;
    game.Show(UIDef::QuitGameUI);
    game.Tap("QuitGameUI/noButton");
    EXPECT_FALSE(engine::Device::IsQuitting());
    game.Show(UIDef::QuitGameUI);
    game.Tap("QuitGameUI/yesButton");
    EXPECT_TRUE(engine::Device::IsQuitting());
}

TEST(Dialogs, AMessageBoxRunsOnlyTheActionOfThePressedButton)
{
    TestGame game;
    auto* box = game.Show("MessageBoxConfirm")->Get<VeliskMessageBoxConfirm>();
    std::string pressed;
    auto note = [&](const char* what) { return [&pressed, what] { pressed += what; }; };
    box->Event_CloseMessageBox.Add(note("closed "));
    for (const char* button : {"confirmButton", "cancleButton", "closeButton"}) {
        box->node->SetActive(true);
        box->ShowUI("重置", "重新开始这一关吗？", "重置", "返回", note("yes "), note("no "), nullptr);
        if (pressed.empty()) game.Picture("MessageBoxConfirm");
        game.Tap(std::string("MessageBoxConfirm/") + button);
        EXPECT_FALSE(box->node->IsActive());
    }
    box->node->SetActive(true);
    game.Tap("MessageBoxConfirm/confirmButton");
    EXPECT_EQ(pressed, "yes closed no closed closed closed ");
}

TEST(Dialogs, TheLoadingPictureFitsEachShapeOfScreen)
{
    struct {
        engine::Vec2 screen;
        float scale, up;
    } rows[] = {{{1334, 750}, 0.83f, 0}, {{750, 1334}, 0.83f, 0}, {{1600, 1000}, 1, 0},
                {{1000, 750}, 1, 0},     {{1500, 750}, 1, 0},     {{1624, 750}, 1, 30}};
    TestGame game;
    for (const auto& row : rows) {
        engine::Device::Get().screen = row.screen;
        UIMgr::DestoryUI("TitlePicture");
        const engine::Node* picture = game.Show("TitlePicture")->Find("bgTransform");
        EXPECT_EQ(picture->Scale().x, row.scale) << row.screen.x;
        EXPECT_EQ(picture->Position().y, row.up) << row.screen.x;
    }
}
