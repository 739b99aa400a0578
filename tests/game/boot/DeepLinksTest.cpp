#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/purse/PlayerModel.h"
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
    while (PlayerData::Level() < 10) PlayerData::SetCurrentExp(PlayerModel::NeededExp());
    PlunderUIModel::SetUiState(PlunderUIEnum::PlunderArenaUI);
    EXPECT_TRUE(opens("PlunderUI", UIDef::PlunderUI));
    EXPECT_EQ(PlunderUIModel::UiState(), PlunderUIEnum::PlunderMainUI) << "the link opened the last page";
    ZendraNativeCallGame::SetBlockDeepLink(true);
    EXPECT_FALSE(opens("SettingUI", UIDef::SettingUI));
}
