#include <network.pb.h>

#include "game/core/PlayerData.h"
#include "game/core/PlayerModel.h"
#include "game/tables/CommonRows.h"
#include "game/tables/PlayerRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

namespace {

struct Profile : testing::Test {
    TestGame game;

    Profile()
    {
        game.Row<RoleExpData>(6).exp = 2000;
        game.Row<ConstValue>(1301).value = 100;
        GameProto::Player_data player;
        player.set_name("云上的龙");
        player.set_icon(100 << 16 | 100);
        GameProto::Essential_data essential;
        essential.set_level(6);
        essential.set_exp(1500);
        essential.set_diamond(150);
        PlayerModel::LoadGameDataFromServer(1000, 500, player, essential, {}, 0);
        game.Show("UserInforUI");
    }
    void Write(const std::string& name)
    {
        game.Tap("ModifyNameUI/inputFiled");
        game.driver->Type(name);
    }
};

TEST_F(Profile, ShowsWhoThePlayerIs)
{
    EXPECT_EQ(game.Text("UserInforUI/userName"), "云上的龙");
    EXPECT_EQ(game.Text("UserInforUI/expText"), "1.5K/2K");
    game.Picture("UserInforUI_player");
    game.Tap("UserInforUI/settingButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::SettingUI));
}

TEST_F(Profile, TakesOneNewNameForFreeAndOthersForGems)
{
    game.Tap("UserInforUI/changeNameButton");
    game.Picture("ModifyNameIntroduceUI_open");
    game.Tap("ModifyNameIntroduceUI/continueButton");
    game.Tap("ModifyNameUI/freeButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::ModifyNameUI)) << "nothing was written";
    Write("小龙小龙小龙小龙ab");
    game.Tap("ModifyNameUI/freeButton");
    EXPECT_EQ(game.Text("UserInforUI/userName"), "小龙小龙小龙小") << "21 bytes";
    EXPECT_EQ(PlayerData::CurrentGem(), 150);

    for (const char* name : {"b", "c"}) {
        game.Tap("UserInforUI/changeNameButton");
        Write(name);
        game.Picture("ModifyNameUI_paid");
        game.Tap("ModifyNameUI/paidButton");
    }
    EXPECT_EQ(PlayerData::UserName(), "b");
    EXPECT_EQ(PlayerData::CurrentGem(), 50);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::CurrencyNotEnoughUI));
}

}  // namespace
