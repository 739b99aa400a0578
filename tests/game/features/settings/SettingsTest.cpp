#include "game/audio/SoundMgr.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/settings/SettingModel.h"
#include "game/storage/LocalCache.h"
#include "tests/TestGame.h"

using Type = SettingLeftItemType;

TEST(Settings, AreStoredForEachPlayer)
{
    TestGame game;
    LocalCache::Init(7);
    SettingModel::LoadGameDataFromLocaCache();
    EXPECT_FALSE(SoundMgr::MusicMute());

    game.Show("SettingUI");
    game.Tap("SettingUI/music/swichButton");
    game.Tap("SettingUI/confirmClick/swichButton");
    EXPECT_TRUE(SoundMgr::MusicMute());
    EXPECT_TRUE(GlobalVariable::IsConfirmClick());

    LocalCache::Init(8);
    SettingModel::LoadGameDataFromLocaCache();
    EXPECT_FALSE(SoundMgr::MusicMute());
    EXPECT_FALSE(GlobalVariable::IsConfirmClick());

    LocalCache::Init(7);
    LocalCache::Store().Run("DELETE FROM notification_setting WHERE `index` = 2");
    SettingModel::LoadGameDataFromLocaCache();
    EXPECT_TRUE(SoundMgr::MusicMute());
    EXPECT_TRUE(GlobalVariable::IsConfirmClick());
    EXPECT_TRUE(SettingModel::IsOn(Type::Sound));
}

TEST(Settings, OnlyVipsCanSwitchAutomaticHarvesting)
{
    TestGame game;
    game.Show("SettingUI");
    game.Tap("SettingUI/automaticalyCollection/swichButton");
    EXPECT_TRUE(GlobalVariable::AutoCollect());
    PlayerData::SetVipScore(1'000'000);
    game.Tap("SettingUI/automaticalyCollection/swichButton");
    EXPECT_FALSE(GlobalVariable::AutoCollect());
}

TEST(Settings, TheHelpOfARowDisappearsByItself)
{
    TestGame game;
    game.Show("SettingUI");
    EXPECT_FALSE(game.Visible("SettingUI/sound/helpButton"));
    game.Tap("SettingUI/multifyMerge/helpButton");
    EXPECT_TRUE(game.Visible("SettingUI/helpTipText"));
    game.Picture("SettingUI_help");
    game.Step(4);
    EXPECT_FALSE(game.Visible("SettingUI/helpTipText"));
}
