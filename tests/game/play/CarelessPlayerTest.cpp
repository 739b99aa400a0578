#include "tests/game/play/CarelessPlayer.h"

#include <gtest/gtest.h>

#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "game/map/MapMgr.h"
#include "tests/game/map/ServerCopy.h"

// PLAYERS=100 ./test CarelessPlayers plays ten thousand acts; with PLAYERS=101-200 others do.
static std::vector<uint32_t> Players()
{
    const char* wanted = std::getenv("PLAYERS");
    auto numbers = engine::text::Split(wanted ? wanted : "4", '-');
    uint32_t last = uint32_t(engine::text::ToInt(numbers.back()).value_or(4));
    uint32_t first = numbers.size() > 1 ? uint32_t(engine::text::ToInt(numbers[0]).value_or(1)) : 1;
    std::vector<uint32_t> all;
    while (first <= last) all.push_back(first++);
    return all;
}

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

static std::string SeedOf(const testing::TestParamInfo<uint32_t>& info) { return std::to_string(info.param); }
INSTANTIATE_TEST_SUITE_P(Seeds, CarelessPlayers, testing::ValuesIn(Players()), SeedOf);

TEST(Island, LivesOnByItselfAndTheServerKnows)
{
    CarelessPlayer player(2);
    player.Wait(100);
    EXPECT_GE(MapMgr::GetMapObjectEntityCountByID(20203), 1) << "the acorn has grown up";
    EXPECT_EQ(player.Faults(), "");
}
