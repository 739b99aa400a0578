#include "engine/core/Format.h"
#include "engine/core/Time.h"
#include "game/boot/panels/AutoReconnectUI.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/net/NetMgr.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/net/panels/NetErrorUICtrl.h"
#include "game/net/panels/ReConnectUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

TEST(ConnectionPanels, TheWaitingPanelAddsDotsAndCallsBackAfterEachRound)
{
    TestGame game;
    int rounds = 0;
    LinkServerUI::Open({LinkServerEnum::Plunder_FindePlayer, [&] { rounds++; }});
    std::string words = game.Text("LinkServerUI/linkServerText");
    EXPECT_FALSE(words.empty());
    game.Step(1.1);
    EXPECT_EQ(game.Text("LinkServerUI/linkServerText"), words + "..");
    game.Picture("LinkServerUI_filled");
    game.Step(0.1);
    game.Picture("LinkServerUI_clash");
    game.Step(1.2);
    EXPECT_EQ(rounds, 0);
    game.Step(0.2);
    EXPECT_EQ(rounds, 1);

    // Opened again under another panel: the new wait replaces the old one.
    UIMgr::ShowUI(UIDef::QuitGameUI);
    int others = 0;
    LinkServerUI::Open({LinkServerEnum::Shop_BuyObject, [&] {
                            others++;
                            LinkServerUI::Close();
                            LinkServerUI::Close();
                        }});
    EXPECT_FALSE(game.Visible("LinkServerUI/sword"));
    game.Step(6);
    EXPECT_EQ(rounds, 1);
    EXPECT_EQ(others, 1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::LinkServerUI));
}

TEST(ConnectionPanels, ErrorsAreShownOneAfterAnother)
{
    TestGame game;
    engine::Time::SetLocal(0, 480);
    std::string confirmed;
    for (int i = 0; i < 13; i++) {
        NetErrorUICtrl::ShowError(engine::Format("错误{0}", i), "龙岛暂时连不上服务器。",
                                  [&confirmed, i] { confirmed += engine::Format("{0} ", i); });
    }
    game.Step(1);
    EXPECT_EQ(game.Text("NetErrorUI/titleText"), engine::Format("错误0({0})", PlayerData::UserID()));
    EXPECT_EQ(game.Text("NetErrorUI/conentText"), "1970-01-01 00:00:00.000\n龙岛暂时连不上服务器。");
    game.Picture("NetErrorUI_filled");
    for (int i = 0; i < 11; i++) {
        game.Tap("NetErrorUI/confirmButton");
        game.Step(0.5);  // two quick taps would confirm only one error
    }
    EXPECT_EQ(confirmed, "0 1 2 3 4 5 6 7 8 9 10 ");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::NetErrorUI));
}

TEST(ConnectionPanels, EscapeClosesAnErrorUnlessAnActionFollowsIt)
{
    TestGame game;
    for (bool hasAction : {false, true}) {
        NetErrorUICtrl::ShowError("", "", hasAction ? [] { FAIL(); } : std::function<void()>());
        game.Step(1);
        game.driver->Press(engine::Key::Escape);
        game.Step(1);
        EXPECT_EQ(UIMgr::IsOpen(UIDef::NetErrorUI), hasAction);
        EXPECT_EQ(UIMgr::IsOpen(UIDef::QuitGameUI), hasAction);
    }
}

TEST(ConnectionPanels, ThePlayerCanReconnectAfterFiveRealSeconds)
{
    TestGame game;
    engine::TimeScale::Hold(nullptr, 0);
    game.Show(UIDef::ReConnectUI);
    std::string waiting = game.Text("ReConnectUI/closeText");
    EXPECT_TRUE(waiting.ends_with("(05)")) << waiting;
    game.driver->Tap("ReConnectUI/closeBtn");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::ReConnectUI));
    game.Step(5.1);
    EXPECT_EQ(game.Text("ReConnectUI/closeText") + "(05)", waiting);
    game.driver->Press(engine::Key::Enter);
    game.Step(0.1);
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::ReConnectUI));
}

TEST(ConnectionPanels, TheGameStandsStillOnlyWhileItReconnects)
{
    TestGame game;
    engine::TimeScale::Hold(nullptr, 0.5f);
    UIMgr::ShowUI(UIDef::AutoReconnectUI);
    game.Step(1);
    game.Picture("AutoReconnectUI_blinking");
    UIMgr::ShowUI(UIDef::QuitGameUI);
    UIMgr::ShowUI(UIDef::AutoReconnectUI);  // a second time before it was hidden
    EXPECT_EQ(engine::TimeScale::Now(), 0);
    EXPECT_TRUE(TimerMgr::IsPaused());
    EXPECT_FALSE(AutoReconnectUI::LAST_CONNECT_SUCCEED());
    game.Step(13);
    EXPECT_EQ(engine::TimeScale::Now(), 0);
    NetMgr::CloseConnect("test");
    game.Step(1.1);
    EXPECT_TRUE(AutoReconnectUI::LAST_CONNECT_SUCCEED());
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::ReConnectUI));
    EXPECT_EQ(engine::TimeScale::Now(), 0) << "the game goes on before the player has closed the notice";
    EXPECT_TRUE(TimerMgr::IsPaused());
    UIMgr::HideUI(UIDef::ReConnectUI);
    EXPECT_EQ(engine::TimeScale::Now(), 0.5f);
    EXPECT_FALSE(TimerMgr::IsPaused());
}
