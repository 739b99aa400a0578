#include "game/core/RandomMgr.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "engine/core/Game.h"

using namespace GameProto;

TEST(RandomMgr, SameSeedGivesTheKnownSeries)
{
    SimpleRandom random(1989);
    for (uint32_t expected : {29677152u, 2956465727u, 3024891538u}) EXPECT_EQ(random.Next(), expected);
    random.SetPrevious(1989);
    EXPECT_EQ(random.Next(5, 5), 5u);
    EXPECT_EQ(random.Previous(), 1989u);
    EXPECT_EQ(random.Next(9, 3), 4u);
}

TEST(RandomMgr, RecordsDrawsWithTheRangeThatWasAskedFor)
{
    engine::Game game;
    RandomMgr::SetSetPrevious(1989);
    RandomMgr::RandMount(7, 7, RANDOM_ACTION_COLLECT);
    RandomMgr::StartRandom();
    // The numbers are drawn from 0 to 10001, from 0 to 10000 and from 5 to 10.
    EXPECT_EQ(RandomMgr::RandomRange(0, 10000, RANDOM_ACTION_COLLECT, RANDOM_RESULT_LOOT_ID), 1218);
    EXPECT_EQ(RandomMgr::RandMount(0, 10000, RANDOM_ACTION_CLICK_NORMAL), 110);
    EXPECT_EQ(RandomMgr::RandTime(5, 9, RANDOM_ACTION_WIND_PRODUCT), 9);

    std::string record;
    for (const Random_data& draw : RandomMgr::GetResult()) {
        record +=
            engine::Format("{0}..{1} for {2} of kind {3}: {4}\n", draw.random_min_value(), draw.random_max_value(),
                           draw.random_action(), draw.random_result(), draw.random_result_value());
    }
    EXPECT_EQ(record,
              "0..10000 for 18 of kind 2: 1218\n"
              "0..10000 for 12 of kind 1: 110\n"
              "5..9 for 23 of kind 3: 9\n");
    for (int i = 0; i < 5000; i++) RandomMgr::RandMount(0, 1, RANDOM_ACTION_COLLECT);
    // The list is limited, because the game never clears it while it runs.
    EXPECT_LE(RandomMgr::GetResult().size(), 1000u);
}
