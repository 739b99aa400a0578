#include <network.pb.h>

#include "game/account/LoginUIModel.h"
#include "game/core/PlayerData.h"
#include "game/features/profile/AvatarItem.h"
#include "game/features/profile/UserInforModel.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/LocalCache.h"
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
    UserInforModel::LoadGameDataFromServer({});
    game.Tap("UserInforUI/avatarButton");
    game.Step(2);
    game.Picture("UserInforUI_real");
    game.Tap("UserInforUI/avatarFrameButton");
    game.Step(2);
    game.Picture("UserInforUI_realframes");
    game.driver->Press(engine::Key::Escape);  // leads back to the profile
    game.Step(0.5);
    game.Tap("UserInforUI/settingButton");
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::SettingUI));
}

TEST_F(Profile, ShowsTheFirstAvatarIfThePlayersNoLongerExists)
{
    UserInforModel::LoadGameDataFromServer({});
    PlayerData::SetAvatarAndAvatarBox(77 << 16 | 100);
    game.Tap("UserInforUI/avatarButton");
    game.Step(1);
    game.Tap("UserInforUI/confirmButton");
    EXPECT_EQ(PlayerData::AvatarID(), UserInforModel::HeadList().front()->id);
}

TEST_F(Profile, TheFirstNewNameIsFreeAndOthersCostGems)
{
    game.Tap("UserInforUI/changeNameButton");
    game.Picture("ModifyNameIntroduceUI_open");
    game.Tap("ModifyNameIntroduceUI/continueButton");
    Write(" ");
    game.driver->Press(engine::Key::Enter);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::ModifyNameUI)) << "a blank name was accepted";
    game.driver->Press(engine::Key::Backspace);
    game.driver->Type("小龙小龙小龙小龙ab");
    game.driver->Press(engine::Key::Enter);
    game.Step(1);
    EXPECT_EQ(game.Text("UserInforUI/userName"), "小龙小龙小龙小") << "the name was not cut to 21 bytes";
    EXPECT_EQ(PlayerData::CurrentGem(), 150);

    for (const char* name : {"b", "c"}) {
        game.Tap("UserInforUI/changeNameButton");
        game.driver->Type(name);
        game.driver->Press(engine::Key::Enter);  // must not spend gems
        game.Picture("ModifyNameUI_paid");
        game.Tap("ModifyNameUI/paidButton");
    }
    EXPECT_EQ(PlayerData::UserName(), "b");
    EXPECT_EQ(PlayerData::CurrentGem(), 50);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::CurrencyNotEnoughUI));
}

TEST_F(Profile, ANameIsCheckedForBlockedWordsAfterItWasCut)
{
    game.Tap("UserInforUI/changeNameButton");
    game.Tap("ModifyNameIntroduceUI/continueButton");
    Write("aaaaaaaaaaaaaaaafuc龙k");
    game.Tap("ModifyNameUI/freeButton");
    EXPECT_EQ(PlayerData::UserName(), "云上的龙");
}

TEST_F(Profile, AnOutsideAccountWithoutAPictureShowsTheDefaultAvatar)
{
    LoginUIModel::UserAccount().type = GameProto::PLATFORM_TYPE_WECHAT;
    UserInforModel::LoadGameDataFromServer({});
    game.Tap("UserInforUI/changeAvatarButton");
    auto* faces = game.driver->Find("UserInforUI")->GetAllWithin<ListView>(Node::Hidden::Skip).front();
    faces->MoveToTargetPosition(int32_t(UserInforModel::HeadList().size()) - 1);
    game.Step(2);
    game.Picture("UserInforUI_outside");
    int offered = 0;
    for (auto* row : game.driver->Find("UserInforUI")->GetAllWithin<AvatarItem>(Node::Hidden::Skip)) {
        if (!row->thirdPartyIcon->node->IsActive()) continue;
        offered++;
        EXPECT_EQ(row->avatarImage->sprite->name, "avatar_100");
        row->itemButton->Click();
    }
    EXPECT_EQ(offered, 1);
}

// Everybody has the avatars 1 and 100. Avatar 2 takes level 7, and avatar 3 takes ten trophies.
struct ProfileAvatars : Profile {
    ProfileAvatars()
    {
        using U = UserInforModel;
        for (int32_t id : {4, 5, 6, 7, 8}) {
            game.Row<HeadIconData>(id) = {.id = id, .unlockType = U::Unlock_FriendCount};
        }
        game.Row<HeadIconData>(1) = {.id = 1, .unlockType = U::Unlock_Default};
        game.Row<HeadIconData>(2) = {.id = 2, .unlockType = U::Unlock_Level, .needCount = 7};
        game.Row<HeadIconData>(3) = {.id = 3, .unlockType = U::Unlock_TrophyCount, .needCount = 10};
        Load({});
    }
    static void Load(const GameProto::Avatar_data& saved) { UserInforModel::LoadGameDataFromServer(saved); }
    static bool Has(int32_t id) { return UserInforModel::GetOneAvatarData(id)->isUnlocked; }
    void Open()
    {
        game.Show("UserInforUI");
        game.Tap("UserInforUI/changeAvatarButton");
        game.Step(2);  // until the locks of unlocked avatars have opened
    }
    void TapAvatar(int32_t id)
    {
        for (auto* row : game.driver->Find("UserInforUI")->GetAllWithin<AvatarItem>(Node::Hidden::Skip)) {
            if (row->avatarImage->sprite->name != Format("avatar_{0}", id)) continue;
            row->itemButton->Click();
            game.Step(0.1);
        }
    }
};

TEST_F(ProfileAvatars, AreUnlockedWhenEarnedAndStayUnlocked)
{
    EXPECT_TRUE(Has(100) && Has(1));
    EXPECT_FALSE(Has(2) || Has(3) || Has(4));
    PlayerData::SetCurrentExp(2000);
    EXPECT_TRUE(Has(2));
    PlayerData::SetTrophyCount(6);
    PlayerData::SetTrophyCount(2);
    EXPECT_EQ(UserInforModel::GetOneAvatarData(3)->currentCount, 6);

    // The second one was reached before the player lost trophies, and before an update lowered the needed count.
    for (auto [count, isUnlocked] : {std::pair(6, true), {12, false}}) {
        GameProto::Avatar_data saved;
        auto* third = saved.add_index_data();
        third->set_id(3);
        third->set_count(uint32_t(count));
        third->set_finish_flag(isUnlocked);
        Load(saved);
        EXPECT_TRUE(Has(3)) << count;
    }

    LocalCache::Init(7);
    UserInforModel::SaveAvatarData();
    Load({});
    EXPECT_FALSE(Has(3));
    UserInforModel::LoadGameDataFromCache();
    EXPECT_TRUE(Has(3));
    EXPECT_EQ(UserInforModel::HeadList().size(), 27u) << "a guest was offered the picture of an outside account";
}

TEST_F(ProfileAvatars, ArePreviewedBeforeThePlayerWearsThem)
{
    Open();
    game.Picture("UserInforUI_faces");
    TapAvatar(3);
    game.Picture("UserInforUI_locked");
    EXPECT_EQ(game.Text("UserInforUI/unlockProgress"), "0/10");
    game.Tap("UserInforUI/confirmButton");
    EXPECT_EQ(PlayerData::AvatarID(), 100);
    TapAvatar(1);
    EXPECT_FALSE(game.Visible("UserInforUI/unlockProgress"));
    game.Tap("UserInforUI/confirmButton");
    EXPECT_EQ(PlayerData::AvatarID(), 1);

    game.Tap("UserInforUI/avatarFrameButton");
    game.Step(2);
    game.Picture("UserInforUI_frames");
    game.Tap("UserInforUI/backButton");
    EXPECT_TRUE(game.Visible("UserInforUI/userName"));
}

}  // namespace
