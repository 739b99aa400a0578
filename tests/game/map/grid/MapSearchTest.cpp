#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/tables/MapObjectRows.h"
#include "tests/game/map/SmallMap.h"

namespace {

// The first cell of a place, or (-1, -1) if no place was found.
Point AnchorOf(const MapSearch::Cells& place) { return place.empty() ? Point(-1, -1) : place.front()->point; }

const std::vector<std::string> meadow(8, "........");

}  // namespace

TEST(MapSearch, GoesRoundTheStartInASpiral)
{
    SmallMap game(meadow);
    std::vector<Point> order;
    for (const MapGrid* cell : MapMgr::SpiralOrder({4, 4}, {1, 1}, 2)) order.push_back(cell->point);
    std::vector<Point> first(order.begin(), order.begin() + 10);
    EXPECT_EQ(first,
              (std::vector<Point>{{4, 4}, {3, 4}, {3, 5}, {4, 5}, {5, 5}, {5, 4}, {5, 3}, {4, 3}, {3, 3}, {2, 3}}));
    EXPECT_EQ(order.size(), 25u);
    EXPECT_EQ(MapMgr::SpiralOrder({4, 4}, {1, 1}, 0).size(), 1u);
}

TEST(MapSearch, GoesRoundNineRowsFromTheOutsideIn)
{
    SmallMap game(meadow);
    EXPECT_EQ(MapMgr::SpiralOrder(2), (std::vector<int32_t>{0, 9, 18, 19, 20, 21, 22, 23, 24, 25, 26, 17, 8, 7,
                                                            6, 5, 4,  3,  2,  1,  10, 11, 12, 13, 14, 15, 16}));
}

TEST(MapSearch, TakesTheNearestPlaceWithRoomForAllCells)
{
    SmallMap game({"......", "......", "......", "...a..", "......", "......"}, {{'a', 10101}, {'b', 10102, 2}});
    const MapObjectData &small = game.Row<MapObjectData>(10101), &large = game.Row<MapObjectData>(10102);
    MapGrid& taken = game.Cell(3, 2);
    EXPECT_EQ(AnchorOf(MapMgr::GetPlacableGrids({2, 2}, small)), Point(2, 2));
    EXPECT_EQ(AnchorOf(MapMgr::GetPlacableGrids({3, 2}, small)), Point(2, 2));
    EXPECT_EQ(AnchorOf(MapMgr::GetPlacableGrids({3, 2}, small, {}, {&taken})), Point(3, 2))
        << "a cell that counts as free was not used";
    EXPECT_EQ(AnchorOf(MapMgr::GetPlacableGrids({2, 2}, small, {&game.Cell(2, 2)})), Point(1, 2));
    EXPECT_EQ(AnchorOf(MapMgr::GetPlacableGrids({2, 2}, large)), Point(1, 2));
    EXPECT_EQ(MapMgr::GetPlacableGrids({2, 2}, large).size(), 4u);
    EXPECT_EQ(AnchorOf(MapMgr::GetPlacableGrids({-5, 90}, small)), Point(0, 0));
}

TEST(MapSearch, FindsTheOnlyRoomForALargeObjectFromAnyCell)
{
    SmallMap game({"ssss", "s..s", "s..s", "ssss"}, {{'s', 10101}, {'b', 10102, 2}});
    for (int i = 0; i < 16; i++) {
        const Point start(i % 4, i / 4);
        const auto place = MapMgr::GetPlacableGrids(start, game.Row<MapObjectData>(10102));
        EXPECT_EQ(AnchorOf(place), Point(1, 1)) << "from " << start.ToString();
    }
}

TEST(MapSearch, NeverUsesDeadOrLockedLandOrWater)
{
    SmallMap game({"~d#~", "~da~", "####"}, {{'a', 10101}});
    EXPECT_TRUE(MapMgr::GetPlacableGrids({2, 1}, game.Row<MapObjectData>(10101)).empty());
    EXPECT_EQ(MapMgr::GetUnLockButDeadMapGrids({2, 1}).size(), 2u);
    EXPECT_EQ(MapMgr::GetEmptyPlotCount(), 0);
}

TEST(MapSearch, StartsBesideItsOwnKindWhenAsked)
{
    SmallMap game({"b.......", "........", "......a."}, {{'a', 10101}, {'b', 10102}});
    const MapObjectData& row = game.Row<MapObjectData>(10101);
    EXPECT_EQ(AnchorOf(MapMgr::GetPlacableGrids({0, 0}, row, {}, {}, MapMgr::Near::Same)), Point(5, 0));
    MapObjectData other;
    other.id = 10103;
    other.objectType = game.Row<MapObjectData>(10102).objectType = 77;
    EXPECT_EQ(AnchorOf(MapMgr::GetPlacableGrids({7, 0}, other, {}, {}, MapMgr::Near::Same)), Point(1, 2));
    game.Cell(6, 0).SetStatus(MapGridState::UnlockButDead);
    EXPECT_EQ(AnchorOf(MapMgr::GetPlacableGrids({4, 1}, row, {}, {}, MapMgr::Near::Same)), Point(0, 0))
        << "with all such objects on dead land, the search did not begin at the first cell";
    MapMgr::RemoveMapObjectEntity({6, 0});
    EXPECT_EQ(AnchorOf(MapMgr::GetPlacableGrids({4, 1}, row, {}, {}, MapMgr::Near::Same)), Point(4, 1))
        << "the search did not begin at the given cell, though no such object is left";
}

TEST(MapSearch, PlacesProducedObjectsNearTheirSource)
{
    SmallMap game(meadow);
    MapSearch::Cells place = MapMgr::GetDerivativedArea({3, 3}, {2, 2}, {1, 1}, 1);
    EXPECT_EQ(AnchorOf(place), Point(3, 3)) << "the source's own cells, which are free in this test, were not used";
    for (Point point : {Point(3, 3), {2, 3}, {2, 4}, {2, 5}})
        game.Cell(point.x, point.y).SetStatus(MapGridState::Locked);
    EXPECT_EQ(AnchorOf(MapMgr::GetDerivativedArea({3, 3}, {2, 2}, {1, 1}, 1)), Point(3, 5));
}

TEST(MapSearch, LetsDraggedObjectsBeOverAllLandThatIsNotLocked)
{
    SmallMap game({"..#.", "d.a.", "~..."}, {{'a', 10101}});
    EXPECT_EQ(MapMgr::IsLegalMovement({1, 1}, {2, 1}).size(), 2u);
    EXPECT_TRUE(MapMgr::IsLegalMovement({1, 1}, {2, 2}).empty());
    EXPECT_TRUE(MapMgr::IsLegalMovement({3, 1}, {2, 1}).empty()) << "a place half off the map was allowed";
    EXPECT_EQ(AnchorOf(MapMgr::IsLegalMovementOptimization({3, 2}, {0, 2}, {1, 1})), Point(1, 2));
    EXPECT_EQ(AnchorOf(MapMgr::IsLegalMovementOptimization({0, 2}, {1, 0}, {1, 1})), Point(1, 1));
    EXPECT_TRUE(MapMgr::IsLegalMovementOptimization({3, 3}, {1, 2}, {1, 1}).empty());
}
