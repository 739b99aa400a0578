#include <network.pb.h>

#include "game/features/activities/ConsumptionActivityUI.h"
#include "game/features/activities/LotteryActivityPanel.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/net/NetMgr.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlayerModel.h"
#include "game/ui/UIMgr.h"
#include "tests/game/features/activities/IslandOnDay.h"

using namespace GameProto;

namespace {

// The wheel of the 4th of January. The first draw is free.
struct Wheel : testing::Test {
    IslandOnDay game{4};
    ActivityTaskUIModel::Activity wheel = ActivityTaskUIModel::ResidentActivityData().at(0);
    engine::Node* node = game.Show("LotteryActivityPanel");

    Wheel()
    {
        node->Get<LotteryActivityPanel>()->RefreshUI(wheel);
        game.Step(0.1);
    }
    int32_t Won() const
    {
        const auto now = wheel->Payload<Activity_roulette_data>();
        return int32_t(std::ranges::count_if(now.item_data_list(), &Activity_roulette_item_data::flag));
    }
    static size_t Balls() { return TrophyBallMgr::BaseCampTrophyBallList().size(); }
};

TEST_F(Wheel, GivesOnePrizeForEachDraw)
{
    game.Picture("Wheel");
    EXPECT_TRUE(ActivityTaskUIModel::ResidentActivityRedDotState(*wheel)) << "no red dot for the free draw";
    game.driver->Tap("LotteryActivityPanel/lotteryButton");
    game.driver->Tap("LotteryActivityPanel/lotteryButton");
    game.Step(2);
    EXPECT_EQ(Won(), 1);
    EXPECT_FALSE(ActivityTaskUIModel::ResidentActivityRedDotState(*wheel));
    EXPECT_EQ(Balls(), 1u) << "the player did not have the prize at once";
    game.Picture("Wheel_light");
    EXPECT_FALSE(game.Visible("confirmButton"));
    game.Step(4);
    game.Picture("Wheel_prize");
    game.Tap("confirmButton");
    game.Picture("Wheel_after");
    EXPECT_EQ(game.Text("LotteryActivityPanel/needCount"), "x 2");

    game.Tap("LotteryActivityPanel/lotteryButton");
    ASSERT_TRUE(UIMgr::IsOpen("PurchaseSpecialItemUI")) << "the game did not offer chips to a player without any";
    game.Picture("Wheel_shop");
    EXPECT_EQ(Won(), 1);
    PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, 100);  // so that the game has as many as the server
    game.Tap("PurchaseSpecialItemUI/itemArray_0/purchaseButton");
    game.Step(2);
    game.Tap("confirmButton");
    game.Tap("PurchaseSpecialItemUI/closeButton");
    int32_t chips = BackpackModel::GetCount(DirectModificationDataID::Chip);
    game.driver->Tap("LotteryActivityPanel/lotteryButton");
    game.Step(8);
    EXPECT_EQ(Won(), 2);
    EXPECT_EQ(BackpackModel::GetCount(DirectModificationDataID::Chip), chips - 2);
}

TEST_F(Wheel, QuickTapsWithoutChipsBuyNone)
{
    game.driver->Tap("LotteryActivityPanel/lotteryButton");
    game.Step(8);
    game.Tap("confirmButton");
    PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, 1000);
    const int32_t gems = PlayerData::CurrentGem();
    Vec2 place = game.driver->PlaceOf("LotteryActivityPanel/lotteryButton") + Vec2(40, 30);
    for (int tap = 0; tap < 3; tap++) {
        game.driver->Tap(place);
        game.Step(0.45);
    }
    EXPECT_TRUE(UIMgr::IsOpen("PurchaseSpecialItemUI"));
    EXPECT_EQ(PlayerData::CurrentGem(), gems);
}

TEST_F(Wheel, ADrawTakesEquallyLongOnASlowDevice)
{
    game.driver->Tap("LotteryActivityPanel/lotteryButton");
    game.driver->Step(6, 8);
    EXPECT_TRUE(game.Visible("confirmButton"));
}

TEST_F(Wheel, CanBeTurnedAgainAfterItWasClosed)
{
    game.driver->Tap("LotteryActivityPanel/lotteryButton");
    node->SetActive(false);
    game.Step(6);
    EXPECT_EQ(Balls(), 1u);
    EXPECT_FALSE(game.Visible("confirmButton"));
    node->SetActive(true);
    game.Step(0.1);
    EXPECT_EQ(game.Text("LotteryActivityPanel/needCount"), "x 2");
    game.Tap("LotteryActivityPanel/lotteryButton");
    EXPECT_TRUE(UIMgr::IsOpen("PurchaseSpecialItemUI")) << "the wheel did not ask for the chips of the next draw";
}

TEST_F(Wheel, ShowsThePrizeThoughTheListsComeAnewMeanwhile)
{
    node->SetActive(false);
    game.Show("ConsumptionActivityUI")->Get<ConsumptionActivityUI>()->ShowUI();
    game.Step(1);
    game.driver->Tap("ConsumptionActivityUI/lotteryButton");
    game.Step(2);
    ActivityTaskUIModel::SendServerToGetAllActivityData();
    game.Step(4);
    game.Tap("confirmButton");
    game.Step(0.5);
    EXPECT_EQ(game.Text("ConsumptionActivityUI/needCount"), "x 2");
    EXPECT_NE(game.Text("ConsumptionActivityUI/countDown_1"), game.Text("ConsumptionActivityUI/wheelTitle"))
        << "the countdown of the new list is missing, so its label still shows the name";
    EXPECT_FALSE(game.Visible("ConsumptionActivityUI/row_0/enterRedDot")) << "the free draw is used up";
}

TEST_F(Wheel, StandsStillAfterALostAnswer)
{
    game.driver->Tap("LotteryActivityPanel/lotteryButton");
    NetMgr::CloseConnect("gone");
    game.Step(0.2);
    EXPECT_FALSE(game.Visible("LotteryActivityPanel/content/animationIcon"));
    EXPECT_EQ(Balls(), 0u);
}

TEST_F(Wheel, ReadsNeitherPrizeNorPriceBeforeTheFirst)
{
    auto turned = wheel->Payload<Activity_roulette_data>();
    turned.set_roulette_count(UINT32_MAX);
    Act_activity_data_response reply;
    reply.set_type(RECEIVE_ACTIVITY_RESPONSE_SUCCESS);
    reply.set_index(UINT32_MAX);
    *reply.mutable_data() = *wheel->data;
    reply.mutable_data()->mutable_any_data()->PackFrom(turned);
    game.server.Reply(reply);
    game.Tap("LotteryActivityPanel/lotteryButton");
    EXPECT_EQ(Balls(), 0u);
}

TEST_F(Wheel, StopsAtOnceForTheLastPrize)
{
    auto record = *wheel->data;
    auto left = wheel->Payload<Activity_roulette_data>();
    for (int i = 1; i < left.item_data_list_size(); i++) left.mutable_item_data_list(i)->set_flag(true);
    record.mutable_any_data()->PackFrom(left);
    ActivityTaskUIModel::CheckActivityReplyData(record, false);
    node->Get<LotteryActivityPanel>()->RefreshUI(wheel);

    Act_activity_data_response reply;
    reply.set_type(RECEIVE_ACTIVITY_RESPONSE_SUCCESS);
    left.mutable_item_data_list(0)->set_flag(true);
    left.set_roulette_count(uint32_t(left.item_data_list_size()));
    *reply.mutable_data() = record;
    reply.mutable_data()->mutable_any_data()->PackFrom(left);
    game.server.Reply(reply);
    game.driver->Tap("LotteryActivityPanel/lotteryButton");
    game.Step(1);
    game.Tap("confirmButton");
    EXPECT_EQ(Balls(), 1u);
    game.Picture("Wheel_empty");
    EXPECT_TRUE(game.Visible("LotteryActivityPanel/countdown"));
    game.Tap("LotteryActivityPanel/lotteryButton");
    EXPECT_EQ(Balls(), 1u);
}

}  // namespace
