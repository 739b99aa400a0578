#include "game/boot/LoadGameDataMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/tables/MapObjectRows.h"
#include "tests/game/map/CarelessHands.h"
#include "tests/game/map/ServerCopy.h"
#include "tests/TestGame.h"

namespace {

// On the first island.
struct CarelessPlayer : TestGame, CarelessHands {
    explicit CarelessPlayer(uint32_t seed) : CarelessHands(seed)
    {
        LoadGameDataMgr::InitFromGameServer();
        Step(0.1);
        MapMgr::OpenBaseCamp();
        while (MapMgr::IsMapInitialzeLoading()) Step(0.1);
    }

    // Each thing stands on all the cells that say so, and on no others.
    void ExpectOrder() const
    {
        for (MapGrid* cell : MapMgr::MapGrids()) {
            if (!cell->entity) continue;
            const auto& stands = cell->entity->staticMapGridList;
            EXPECT_EQ(std::count(stands.begin(), stands.end(), cell), 1) << cell->point.ToString();
            const std::vector<int32_t>& area = cell->entity->BasicData().area;
            EXPECT_EQ(int32_t(stands.size()), area[0] * area[1]) << cell->point.ToString();
        }
    }

    // While the map stands still, what has begun to fade away does so, and the server hears of it.
    void ExpectSameAtTheServer()
    {
        MapMgr::AllEntityTimerPause();
        Step(1);
        EXPECT_EQ(DifferenceAtTheServer(server), "");
        MapMgr::AllEntityTimerRecovery();
    }
};

}  // namespace

class RandomMerges : public testing::TestWithParam<uint32_t> {};

TEST_P(RandomMerges, KeepTheIslandInOrderAndTheServerInformed)
{
    CarelessPlayer player(GetParam());
    size_t before = ThingsOnTheIsland().size();
    ASSERT_EQ(DifferenceAtTheServer(player.server), "");
    for (int round = 0; round < 20 && !testing::Test::HasFailure(); round++) {
        for (int drop = 0; drop < 50; drop++) {
            player.DropSomethingSomewhere();
            if (drop % 2) player.TapSomething();
            player.Step(0.3);
        }
        player.Step(3);
        player.ExpectOrder();
        player.ExpectSameAtTheServer();
    }
    EXPECT_LT(ThingsOnTheIsland().size() + 50, before) << "hardly anything merged";
    EXPECT_GT(player.taps, 2);
}

TEST(Island, LivesOnByItselfAndTheServerKnows)
{
    CarelessPlayer player(1);
    player.Step(100);
    EXPECT_GE(MapMgr::GetMapObjectEntityCountByID(20203), 1) << "the acorn has grown up";
    player.ExpectSameAtTheServer();
}

INSTANTIATE_TEST_SUITE_P(Players, RandomMerges, testing::Range(1u, 5u));
