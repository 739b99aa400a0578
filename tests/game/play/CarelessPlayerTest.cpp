#include "tests/game/play/CarelessPlayer.h"

#include <gtest/gtest.h>

#include "engine/core/Format.h"
#include "game/map/MapMgr.h"
#include "tests/game/map/ServerCopy.h"

class CarelessPlayers : public testing::TestWithParam<uint32_t> {};

TEST_P(CarelessPlayers, HaveWhatTheServerKeeps)
{
    CarelessPlayer player(GetParam());
    auto playAgain = [&] {
        return engine::Format("PLAYERS={0}-{0} ./test HaveWhatTheServerKeeps/{0} plays it again:\n{1}", GetParam(),
                              player.story);
    };
    const auto things = ThingsOnTheIsland();
    bool hasChanged = false;
    ASSERT_EQ(player.Faults(), "");
    for (int round = 0; round < 8 && !HasFailure(); round++) {
        player.Play(12);
        player.HaveBadLuck();
        EXPECT_EQ(player.Faults(), "") << playAgain();
        hasChanged |= ThingsOnTheIsland() != things;
    }
    EXPECT_TRUE(hasChanged) << playAgain();
    if (!HasFailure()) EXPECT_EQ(player.WhatANewStartChanges(), "") << playAgain();
}

INSTANTIATE_TEST_SUITE_P(Seeds, CarelessPlayers, testing::ValuesIn(CarelessPlayer::Numbers(4)),
                         testing::PrintToStringParamName());

TEST(Island, LivesOnByItselfAndTheServerKnows)
{
    CarelessPlayer player(2);
    player.Wait(100);
    EXPECT_GE(MapMgr::GetMapObjectEntityCountByID(20203), 1) << "the acorn has not grown up";
    EXPECT_EQ(player.Faults(), "");
}
