#include <network.pb.h>

#include "game/core/PlayerData.h"
#include "game/features/stamina/APNotEnoughUICtrl.h"
#include "game/features/stamina/APNotFullUICtrl.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/CommonRows.h"
#include "game/tables/PlayerRows.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

namespace {

struct Stamina : testing::Test {
    TestGame game;
    int adventures = 0;

    Stamina()
    {
        game.Row<ConstValue>(405).value = 2;
        game.Row<VIPData>(0).apLimit = 30;
        Load(4, 12);
        APNotEnoughUICtrl::Event_BuyAPSucceed().Add([this] { adventures++; });
    }
    static void Load(uint32_t points, uint64_t gems)
    {
        GameProto::Essential_data essential;
        essential.set_level(6);
        essential.set_diamond(gems);
        GameProto::AP_data stamina;
        stamina.set_ap(points);
        PlayerModel::LoadGameDataFromServer(1000, 500, {}, essential, stamina, 0);
    }
    void Need(int32_t points)
    {
        APNotEnoughUICtrl::Open(points);
        game.Step(0.5);
    }
};

TEST_F(Stamina, IsSoldUpToTheCostOfTheChapter)
{
    Need(10);
    EXPECT_EQ(game.Text("APNotEnoughUI/countText"), "6");
    EXPECT_TRUE(game.Text("APNotEnoughUI/diamondCount").ends_with(" 12"));
    game.Picture("APNotEnoughUI_six");
    game.driver->Tap("APNotEnoughUI/diamondButton");
    PlayerData::SetCurrentAP(5);  // one point came back before the server's answer
    game.Step(0.5);
    EXPECT_EQ(PlayerData::CurrentAP(), 11);
    EXPECT_EQ(PlayerData::CurrentGem(), 0);
    EXPECT_EQ(adventures, 1);
}

TEST_F(Stamina, IsNotSoldWhenNoneIsLackingAnyMore)
{
    Need(10);
    PlayerData::SetCurrentAP(12);
    EXPECT_EQ(game.Text("APNotEnoughUI/countText"), "0");
    game.Tap("APNotEnoughUI/diamondButton");
    EXPECT_EQ(PlayerData::CurrentAP(), 12);
    EXPECT_EQ(PlayerData::CurrentGem(), 12);
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::APNotEnoughUI));
}

TEST_F(Stamina, LeadsToMoreGemsWhenThereAreTooFew)
{
    Need(11);
    game.Tap("APNotEnoughUI/diamondButton");
    EXPECT_FALSE(UIMgr::IsOpen(UIDef::APNotEnoughUI));
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::CurrencyNotEnoughUI));
    EXPECT_EQ(PlayerData::CurrentGem(), 12);
}

TEST_F(Stamina, StaysAsItIsWhenTheServerRefuses)
{
    GameProto::Game_common_response refusal;
    refusal.set_status(GameProto::GAME_COMMON_STATUS_FAILED);
    game.server.Reply(refusal);
    Need(10);
    game.Tap("APNotEnoughUI/diamondButton");
    EXPECT_EQ(PlayerData::CurrentAP(), 4);
    EXPECT_EQ(PlayerData::CurrentGem(), 12);
    EXPECT_EQ(adventures, 0);

    Load(29, 12);
    game.server.Reply(refusal);
    UIMgr::ShowUI<APNotFullUICtrl>(UIDef::APNotFullUI)->SetCallback([] {
        ADD_FAILURE() << "the purchase counted as a success although the server refused it";
    });
    game.Step(0.5);
    game.Tap("APNotFullUI/diamondButton");
    EXPECT_EQ(PlayerData::CurrentAP(), 29);
}

TEST_F(Stamina, CanBeFilledUpAndTellsWhenTheNextPointComes)
{
    Load(29, 100);
    PlayerData::SetCurrentAP(28);
    auto* dialog = UIMgr::ShowUI<APNotFullUICtrl>(UIDef::APNotFullUI);
    int calls = 0;
    dialog->SetCallback([&] { calls++; });
    game.Step(0.5);
    EXPECT_EQ(game.Text("APNotFullUI/countText"), "2");
    EXPECT_TRUE(game.Visible("APNotFullUI/refreshTime"));
    game.Picture("APNotFullUI_two");
    game.Tap("APNotFullUI/diamondButton");
    EXPECT_EQ(PlayerData::CurrentAP(), 30);
    EXPECT_EQ(PlayerData::CurrentGem(), 96);
    EXPECT_EQ(calls, 1);

    game.Show("APFullUI");
    EXPECT_EQ(game.Text("APFullUI/countText"), "30");
    game.Picture("APFullUI_all");
}

}  // namespace
