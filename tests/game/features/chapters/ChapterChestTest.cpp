#include <game_data.pb.h>

#include "game/boot/LoadGameDataMgr.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/AllActivityUICtrl.h"
#include "game/features/chapters/ChapterBillingSelectRewardInterface.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPI.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/PlayerRows.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/TestGame.h"

namespace {

using State = ChapterChestState;

struct ChapterChests : testing::Test, TestGame {
    ChapterChests() { Enter(); }

    void Enter()
    {
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        Show("MainUI");
        Step(1);
    }
    // Wins the chest in a chapter, so that the server knows of it.
    void Win(int32_t chest)
    {
        MapMgr::SetCurrentChapterIndex(1);
        Row<LevelData>(1).chestList = {chest};
        ASSERT_TRUE(ChapterModel::DrawChest());
        ChapterModel::TakeChosen();
        MapMgr::SetCurrentChapterIndex(0);
    }
    void Pass(int64_t seconds)
    {
        server.SetClock(server.Now() + seconds * 1000);
        NetAPI::RequestTimeStamp([] {});
        Step(1.2);
    }
    static State At(int32_t slot) { return ChapterChestModel::ChapterChestDic().At(slot).state; }
};

TEST_F(ChapterChests, UnlockOneAtATimeAlsoWhileThePlayerIsAway)
{
    Win(1);
    Win(2);
    ChapterChestModel::ChangeState(State::Unlocking, 0, 0);
    EXPECT_FALSE(ChapterChestModel::CanUnlocking());
    EXPECT_NEAR(ChapterChestModel::SecondsLeft(), 600, 2);
    AllActivityUICtrl::Open(AllActivityUICtrl::ContentType::ChapterChest);
    Step(1);
    Picture("ChapterChests");
    Pass(300);
    Restart();
    Enter();
    EXPECT_EQ(At(0), State::Unlocking);
    EXPECT_EQ(At(1), State::Lock);
    Restart();
    Pass(310);
    Enter();
    EXPECT_EQ(At(0), State::Unlock);
    EXPECT_TRUE(ChapterChestModel::CanUnlocking());
    int32_t gems = PlayerData::CurrentGem();
    EXPECT_TRUE(ChapterChestModel::OpenChest(0));
    EXPECT_EQ(PlayerData::CurrentGem(), gems) << "a chest that is ready cost gems";
    Step(0.1);
    EXPECT_EQ(MapMgr::GetMapObjectEntityCountByID(72501), 1);
    MapMgr::AllEntityTimerPause();  // else things on the island would go on growing while it is compared
    Step(1);
    EXPECT_EQ(DifferenceAtTheServer(server), "");
}

TEST_F(ChapterChests, AskForATapUnlessOneIsBeingUnlocked)
{
    Win(1);
    Show("ChapterSelectUI");
    Picture("waiting_chest");
    EXPECT_EQ(Text("ChapterSelectUI/chestWords"), "点我开锁");
    ChapterChestModel::ChangeState(State::Unlocking, 0, 0);
    EXPECT_EQ(Text("ChapterSelectUI/chestWords"), "冒险宝箱");
    driver->Step(ChapterChestModel::SecondsLeft() + 1, 1);
    EXPECT_EQ(Text("ChapterSelectUI/chestWords"), "点我打开");
}

TEST_F(ChapterChests, AreReadyInTimeAfterALostConnection)
{
    Win(1);
    ChapterChestModel::ChangeState(State::Unlocking, 0, 0);
    TimerMgr::Pause();
    driver->Step(100, 1);
    TimerMgr::Resume();
    ChapterChestModel::RestartUnlockTimer();
    driver->Step(ChapterChestModel::SecondsLeft() + 1, 1);
    EXPECT_EQ(At(0), State::Unlock);
}

TEST_F(ChapterChests, OpenForGemsAndStopTheirTimer)
{
    PlayerData::SetCurrentGem(5);
    Win(2);
    ChapterChestModel::ChangeState(State::Unlocking, 0, 0);
    EXPECT_TRUE(ChapterChestModel::OpenChest(0));
    EXPECT_EQ(PlayerData::CurrentGem(), 1);
    Win(3);
    Pass(4000);
    EXPECT_EQ(At(0), State::Lock) << "the timer of the earlier chest unlocked the new one";
    EXPECT_FALSE(ChapterChestModel::OpenChest(0));
    EXPECT_EQ(At(0), State::Lock) << "the chest opened although the player has too few gems";
    EXPECT_EQ(DifferenceAtTheServer(server), "");
}

TEST_F(ChapterChests, CostNoGemsWhenTheirLockIsTappedQuickly)
{
    PlayerData::SetCurrentGem(9);
    Win(1);
    AllActivityUICtrl::Open(AllActivityUICtrl::ContentType::ChapterChest);
    Step(1);
    engine::Vec2 lock = driver->PlaceOf("AllActivityUI/multiFunctionBtn");
    for (int tap = 0; tap < 5; tap++) {
        driver->Tap(lock);
        Step(0.15);
    }
    EXPECT_EQ(PlayerData::CurrentGem(), 9);
    EXPECT_EQ(At(0), State::Unlocking);
    Step(1);
    driver->Tap(lock);
    Step(1);
    EXPECT_EQ(At(0), State::Empty) << "the chest did not open, though its price had been shown for a second";
}

TEST_F(ChapterChests, CostNoGemsWhenTheirLockIsTappedQuicklyWhileAnotherIsUnlocked)
{
    PlayerData::SetCurrentGem(9);
    for (int32_t slot = 0; slot < 3; slot++) Win(1);
    ChapterChestModel::ChangeState(State::Unlocking, 0, 0);
    AllActivityUICtrl::Open(AllActivityUICtrl::ContentType::ChapterChest);
    Step(1);
    engine::Vec2 lock = driver->PlaceOf("AllActivityUI/row_2/multiFunctionBtn");
    for (int tap = 0; tap < 5; tap++) {
        driver->Tap(lock);
        Step(0.15);
    }
    EXPECT_EQ(PlayerData::CurrentGem(), 9) << "the taps paid a price that had only just appeared under the finger";
}

TEST_F(ChapterChests, FindRoomOnlyInOpenSlots)
{
    for (int32_t slot = 0; slot < 3; slot++) Win(1);
    EXPECT_FALSE(ChapterChestModel::ChestSlotIsEmpty());
    EXPECT_FALSE(ChapterChestModel::CreateNewChest(1));
}

TEST_F(ChapterChests, FillEverySlotThatAVipLevelOpens)
{
    Row<VIPData>(0).chestField = 6;  // one more than the page with the prizes shows
    Enter();
    for (int i = 0; i < 5; i++) Win(1);
    MapMgr::SetCurrentChapterIndex(1);
    Show("ChapterBillingPageUI");
    driver->Find("ChapterBillingPageUI/selectRewardInterface")->Get<ChapterBillingSelectRewardInterface>()->InitData();
    Step(2);
    EXPECT_EQ(At(5), State::Lock);
}

}  // namespace
