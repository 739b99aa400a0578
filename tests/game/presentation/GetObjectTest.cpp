#include "game/core/PlayerData.h"
#include "game/map/MapMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"
#include "game/presentation/TipFly.h"
#include "game/purse/ComUtil.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIMgr.h"
#include "tests/TestGame.h"

namespace {

struct Rewards : testing::Test {
    TestGame game;
    GetObjectUICtrl& popup = *CommonObjectMgr::GetObjectCtrl();
    size_t inTheAir = 0;
    std::string order;

    Rewards()
    {
        MapMgr::LoadGameDataFromLocalCache();
        game.Show("MainUI");
        popup.Event_OnGetObjectUIHide.Add([this] { order += "hidden"; });
    }
    std::function<void()> Callback()
    {
        return [this] {
            order += "called ";
            game.Step(0.1);
            inTheAir = Scene::Root()->GetAllWithin<TipFly>(Node::Hidden::Skip).size();
        };
    }
};

TEST_F(Rewards, FlyToTheirCountersWhenThePopupCloses)
{
    popup.ShowUI({{.id = 1, .count = 50}, {.id = 3, .count = 20}, {.id = 50101, .count = 2}}, Callback());
    game.Step(3);
    game.Picture("GetObjectUI_three");
    EXPECT_TRUE(game.Visible("itemList_2"));
    EXPECT_FALSE(game.Visible("itemList_3"));
    game.driver->Press(engine::Key::Escape);  // presses the popup's button
    game.Step(1);
    EXPECT_EQ(order, "called hidden");
    EXPECT_EQ(inTheAir, 7u);  // a coin and six gems
    EXPECT_FALSE(game.Visible("itemList_0"));
}

// A letter can bring 15 kinds of rewards, and a festival's pass dozens of rewards at once.
TEST_F(Rewards, AreAllShownAndCountedEvenIfThereAreMany)
{
    for (int32_t count : {15, 48}) {
        int32_t gems = PlayerData::CurrentGem();
        std::vector<CommonRewardData> rewards;
        for (int32_t i = 1; i < count; i++) rewards.push_back({50101 + i % 9, i});
        rewards.push_back({DirectModificationDataID::Gem, 20});
        ComUtil::AddPlayerData(rewards, {.isShown = true});
        game.Step(3);
        game.Picture(Format("GetObjectUI_{0}", count));
        EXPECT_TRUE(game.Visible(Format("itemList_{0}", count - 1)));
        game.Tap("confirmButton");
        game.Step(3);
        EXPECT_EQ(game.Text("MainUI/gemBar/text"), engine::ToText(gems + 20));
    }
}

TEST_F(Rewards, AreAddedUpByKindIfThereAreMoreThanThePopupHasRoomFor)
{
    std::vector<CommonRewardData> rewards(popup.itemList.size(), {50101, 2});
    rewards.insert(rewards.end(), 3, {DirectModificationDataID::Gem, 20});
    ComUtil::AddPlayerData(rewards, {.isShown = true});
    EXPECT_EQ(game.Text("itemList_0/count"), "x96");
    EXPECT_EQ(game.Text("itemList_1/count"), "x60");
    EXPECT_FALSE(game.Visible("itemList_2"));
}

TEST_F(Rewards, AreCountedEvenIfThePopupHasNoRoomForThem)
{
    int32_t gems = PlayerData::CurrentGem();
    std::vector<ShowObjectData> rewards(popup.itemList.size(), {.name = "icon_gift"});
    rewards.push_back({.id = DirectModificationDataID::Gem, .count = 20});
    ComUtil::AddPlayerData({{DirectModificationDataID::Gem, 20}});
    popup.ShowUI(rewards);
    game.Step(3);
    game.Tap("confirmButton");
    game.Step(3);
    EXPECT_EQ(game.Text("MainUI/gemBar/text"), engine::ToText(gems + 20));
}

TEST_F(Rewards, AreCountedEvenIfOthersReplaceThem)
{
    int32_t gems = PlayerData::CurrentGem();
    ComUtil::AddPlayerData({{DirectModificationDataID::Gem, 5}}, {.isShown = true});
    game.Step(1);
    popup.ShowUI({{.id = 50101, .count = 2}}, Callback());
    game.Step(3);
    EXPECT_EQ(game.Text("MainUI/gemBar/text"), engine::ToText(gems + 5));
}

TEST_F(Rewards, ThePopupThatAsksForARatingCanBeClosedThreeSecondsLater)
{
    popup.ShowUI({{.name = "icon_gift", .describe = "礼物"}}, Callback(), GetObjectUICtrl::Rarity::Ignore,
                 GetObjectUIType::Comment);
    game.Step(2.5);
    EXPECT_EQ(game.Text("itemList_0/count"), "礼物");
    EXPECT_TRUE(game.Visible("guideComentButton"));
    EXPECT_FALSE(game.Visible("confirmButton"));
    game.Step(1);
    EXPECT_TRUE(game.Visible("confirmButton"));
    popup.Clear();
    EXPECT_EQ(order, "");
}

TEST_F(Rewards, QueuedPanelsOpenOneByOneAfterThePopup)
{
    CommonObjectMgr::AddUIToList("InformUI");
    CommonObjectMgr::AddUIToList("ConfirmUI");
    CommonObjectMgr::AddUIToList("QuitGameUI");
    CommonObjectMgr::AddUIToList("InformUI");
    CommonObjectMgr::RemoveUIToList("ConfirmUI");
    popup.ShowUI({{.id = 1, .count = 50}});
    game.Step(3);
    EXPECT_FALSE(game.Visible("InformUI"));
    game.Tap("confirmButton");
    for (const char* name : {"InformUI", "QuitGameUI", "InformUI"}) {
        EXPECT_EQ(UIMgr::CurrentUI()->Name(), name);
        UIMgr::HideUI(name);
    }
    EXPECT_EQ(UIMgr::CurrentUI()->Name(), "MainUI");
}

}  // namespace
