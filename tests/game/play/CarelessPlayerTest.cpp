#include "tests/game/play/CarelessPlayer.h"

#include <gtest/gtest.h>

#include "game/features/tutorial/TutorialModel.h"
#include "game/map/MapMgr.h"
#include "tests/game/map/ServerCopy.h"

class CarelessPlayers : public testing::TestWithParam<uint32_t> {};

TEST_P(CarelessPlayers, MatchTheServersCopy)
{
    CarelessPlayer player(GetParam());
    const auto things = ThingsOnTheIsland();
    bool hasChanged = false;
    ASSERT_EQ(player.Faults(), "") << player.HowToRepeat();
    for (int round = 0; round < 8 && !HasFailure(); round++) {
        player.Play(12);
        player.HaveBadLuck();
        EXPECT_EQ(player.Faults(), "") << player.HowToRepeat();
        hasChanged |= ThingsOnTheIsland() != things;
    }
    EXPECT_TRUE(hasChanged) << "the player has changed nothing on the island\n" << player.HowToRepeat();
    if (!HasFailure()) EXPECT_EQ(player.ChangesAfterRestart(), "") << player.HowToRepeat();
}

TEST_P(CarelessPlayers, FindTheirGameOnTheirDevice)
{
    CarelessPlayer player(GetParam());
    player.Play(40);
    player.ComeHome();
    TutorialModel::SetStep(TutorialSection::APNotEnough, 10010);  // one lesson is not over
    EXPECT_EQ(player.ChangesAfterRestart(&CarelessPlayer::StartFromDevice), "") << player.HowToRepeat();
    EXPECT_EQ(player.Faults(), "") << player.HowToRepeat();
}

INSTANTIATE_TEST_SUITE_P(Seeds, CarelessPlayers, testing::ValuesIn(CarelessPlayer::Numbers(4)),
                         testing::PrintToStringParamName());

TEST(Island, ObjectsGrowWithoutThePlayerHereAndAtTheServer)
{
    CarelessPlayer player(2);
    player.Wait(100);
    EXPECT_GE(MapMgr::GetMapObjectEntityCountByID(20203), 1) << "the acorn has not grown up";
    EXPECT_EQ(player.Faults(), "");
}
