#include <game_data.pb.h>

#include "game/boot/LoadGameDataMgr.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/DailyReward.h"
#include "game/features/activities/DailyRewardModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPI.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestGame.h"

namespace {

constexpr int32_t lucky = 72601, bronze = 72602, bronze2 = 72603;

struct DailyGift : testing::Test, TestGame {
    DailyGift() { Enter(); }

    void Enter()
    {
        Pass(0);
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        Show("MainUI");
        while (MapMgr::IsMapInitialzeLoading()) Step(0.1);
        Step(1);
    }
    // Moves the server's clock on by these seconds, and by 20 more because the game's clock has run ahead of it.
    void Pass(int64_t seconds)
    {
        server.SetClock(server.Now() + (seconds + 20) * 1000);
        NetAPI::RequestTimeStamp([] {});
        Step(1.2);
    }
    void TapBoat()
    {
        CameraGestureMgr::Instance()->MoveCamera(driver->Find("DailyReward")->WorldPosition(), 0.1f);
        Step(0.2);
        Tap("DailyReward");
        Step(1);
    }
    static void Reach(int32_t trophies)
    {
        PlayerData::SetTrophyCount(trophies);
        PlayerModel::Request_UpdatePlayerData(GameProto::MATERIAL_TROPHY, 0, trophies);
    }
    static int32_t OnIsland(int32_t gift) { return MapMgr::GetMapObjectEntityCountByID(gift); }
};

TEST_F(DailyGift, TheFirstOneIsThereAndTheNextTakesADay)
{
    Picture("GiftBoat");
    for (int tap = 0; tap < 2; tap++) {
        driver->Tap(driver->PlaceOf("DailyReward/boat") + Vec2(0, 110));
        Step(0.1);
    }
    Step(2);
    EXPECT_EQ(OnIsland(lucky), 1) << "a tap away from the boat's middle brought no gift";
    const MapObject* gift = MapMgr::GetMapObjectEntityByID(lucky);
    EXPECT_EQ(MapMgr::GetPointByWorldPos(gift->node->WorldPosition()), gift->StaticPos())
        << "the gift is drawn on another cell than its own";
    EXPECT_EQ(DailyRewardModel::SecondsLeft() / 60, 1379);
    TapBoat();
    EXPECT_EQ(OnIsland(lucky) + OnIsland(bronze), 1) << "a second gift came before its time";
    EXPECT_EQ(DifferenceAtTheServer(server), "");
    Picture("GiftOnItsWay");

    Pass(DailyRewardModel::REWARD_DELTA_TIME / 2);
    Restart();
    Enter();
    EXPECT_NEAR(DailyRewardModel::SecondsLeft(), DailyRewardModel::REWARD_DELTA_TIME / 2, 90);
    Reach(Row<RankData>(2).needScore);
    EXPECT_NEAR(DailyRewardModel::SecondsLeft(), DailyRewardModel::REWARD_DELTA_TIME / 2, 90);
    Pass(DailyRewardModel::REWARD_DELTA_TIME / 2);
    Step(1);
    TapBoat();
    Picture("GiftWindow");
    EXPECT_EQ(OnIsland(bronze2), 0) << "the gift came without asking the player";
    Tap("RankChestReceiveUI/haveNextChest_ReceiveButton");
    ASSERT_EQ(OnIsland(bronze2), 1);
    EXPECT_FALSE(UIMgr::IsOpen("RankChestReceiveUI"));
    EXPECT_EQ(DifferenceAtTheServer(server), "");
}

TEST_F(DailyGift, FollowsTheGradeThatChangedBeforeTheLogin)
{
    PlayerData::SetTrophyCount(Row<RankData>(2).needScore);
    GameProto::Treasure_data saved;
    saved.mutable_daily_box()->set_box_id(bronze);
    saved.mutable_daily_box()->set_config_index(1);
    DailyRewardModel::InitializeLoadServerData(saved);
    EXPECT_EQ(DailyRewardModel::Data().boxId, bronze2);
}

TEST_F(DailyGift, TheWindowCanBeClosedWithoutTakingIt)
{
    DailyRewardModel::Receive({});
    Step(1);
    Picture("GiftAwaited");
    Reach(1000000);
    Pass(DailyRewardModel::REWARD_DELTA_TIME);
    Step(1);
    TapBoat();
    Picture("GiftOfTheHighestGrade");
    Tap("RankChestReceiveUI/closeButton");
    EXPECT_FALSE(UIMgr::IsOpen("RankChestReceiveUI"));
    EXPECT_EQ(DailyRewardModel::SecondsLeft(), 0);
    EXPECT_FALSE(DailyRewardModel::NextRankData());
}

TEST(DailyGifts, HoldMoreWithEachGrade)
{
    TestGame game;
    auto things = [](const TapEventData& gift) {
        int32_t sum = 0;  // of the lowest and the highest numbers
        for (const auto* counts : {&gift.mainOutputCount, &gift.otherOutputCount}) {
            for (int32_t count : *counts) sum += count;
        }
        return sum;
    };
    const TapEventData* last = nullptr;
    for (const RankData* grade : TableDataMgr::GetAllRankDatas()) {
        const TapEventData* gift = TableDataMgr::GetSingleTapEventData(grade->rankChest);
        auto loot = [](const TapEventData& gift) { return gift.mainOutputList.defaultLoot->itemIndex; };
        if (last && loot(*last) == loot(*gift)) EXPECT_GT(things(*gift), things(*last)) << "grade " << grade->id;
        last = gift;
    }
}

// A loot ball keeps only one tap of the gift.
TEST(DailyGiftWithoutRoom, ComesOutOfItsLootBallWithAllThatItHolds)
{
    SmallMap game({"aaa", "aaa", "aaa"}, {{'a', 20101}});
    DailyRewardModel::InitializeLocalCacheData();
    const MapObject* ball = DailyRewardModel::Receive({});
    ASSERT_TRUE(ball);
    MapMgr::RemoveMapObjectEntity({1, 1});
    const Camera& camera = *CameraGestureMgr::Instance()->gameCamera;
    game.driver->Tap(camera.WorldToScreen(ball->node->WorldPosition() + Vec3(0, 1)));
    game.Step(1);
    const MapObject* gift = MapMgr::GetMapObjectEntityByID(lucky);
    ASSERT_TRUE(gift);
    EXPECT_EQ(gift->tap.ClickOutPutCurrentMount(), 1);
    for (const RankData* grade : TableDataMgr::GetAllRankDatas()) {
        EXPECT_EQ(game.Row<TapEventData>(grade->rankChest).clickTimes, (std::vector{1, 1})) << grade->rankChest;
    }
}

}  // namespace
