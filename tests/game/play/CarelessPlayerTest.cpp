#include "tests/game/play/CarelessPlayer.h"

#include <gtest/gtest.h>

#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "game/map/MapMgr.h"
#include "tests/game/map/ServerCopy.h"

// PLAYERS=100 ./test CarelessPlayers plays ten thousand acts.
static uint32_t Players()
{
    const char* wanted = std::getenv("PLAYERS");
    return uint32_t(engine::text::ToInt(wanted ? wanted : "").value_or(4));
}

class CarelessPlayers : public testing::TestWithParam<uint32_t> {};

TEST_P(CarelessPlayers, HaveWhatTheServerKeeps)
{
    CarelessPlayer player(GetParam());
    auto playAgain = [&] {
        return engine::Format("PLAYERS={0} ./test HaveWhatTheServerKeeps/{0} plays it again:\n{1}", GetParam(),
                              player.story);
    };
    auto things = ThingsOnTheIsland();
    ASSERT_EQ(player.Faults(), "");
    for (int round = 0; round < 8 && !HasFailure(); round++) {
        player.Play(12);
        player.HaveBadLuck();
        EXPECT_EQ(player.Faults(), "") << playAgain();
    }
    EXPECT_NE(ThingsOnTheIsland(), things);
    if (!HasFailure()) EXPECT_EQ(player.WhatANewStartChanges(), "") << playAgain();
}

static std::string SeedOf(const testing::TestParamInfo<uint32_t>& info) { return std::to_string(info.param); }
INSTANTIATE_TEST_SUITE_P(Seeds, CarelessPlayers, testing::Range(1u, Players() + 1), SeedOf);

TEST(Island, LivesOnByItselfAndTheServerKnows)
{
    CarelessPlayer player(2);
    player.Wait(100);
    EXPECT_GE(MapMgr::GetMapObjectEntityCountByID(20203), 1) << "the acorn has grown up";
    EXPECT_EQ(player.Faults(), "");
}
