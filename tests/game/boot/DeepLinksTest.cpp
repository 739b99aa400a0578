#include "game/boot/DeepLinks.h"

#include "game/core/GlobalVariable.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

TEST(DeepLinks, OpenOnlyWhatThePlayerCouldOpen)
{
    TestGame game;
    auto opens = [](const std::string& link, std::string_view panel) {
        ZendraNativeCallGame::Call("GotoUI", link);
        bool isOpen = UIMgr::IsOpen(panel);
        UIMgr::HideUI(panel);
        return isOpen;
    };
    GlobalVariable::SetGameState(GameState::LoginModel);
    EXPECT_FALSE(opens("SettingUI", UIDef::SettingUI));
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    EXPECT_TRUE(opens("SettingUI", UIDef::SettingUI));
    EXPECT_TRUE(opens("SettingUI,x", UIDef::SettingUI));
    EXPECT_FALSE(opens("ReConnectUI", UIDef::ReConnectUI));
    EXPECT_FALSE(opens("", ""));
    DeepLinks::SetBlockDeepLink(true);
    EXPECT_FALSE(opens("SettingUI", UIDef::SettingUI));
}
