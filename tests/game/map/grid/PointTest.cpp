#include "game/map/grid/Point.h"

#include <gtest/gtest.h>

TEST(Point, RoundsVectorsToTheNearestCellOrDown)
{
    EXPECT_EQ(Point::Nearest({2.5f, 3.5f}), Point(2, 4));
    EXPECT_EQ(Point::Nearest({-0.5f, -1.5f}), Point(0, -2));
    EXPECT_EQ(Point::Floor({2.5f, 3.5f}), Point(2, 3));
    EXPECT_EQ(Point::Floor({-0.5f, -1.5f}), Point(-1, -2));
}

TEST(Point, KnowsItsNeighboursInTheirOrder)
{
    EXPECT_EQ(Point().Surrounded(), (std::array<Point, 4>{Point{-1, 0}, {0, 1}, {1, 0}, {0, -1}}));
    EXPECT_EQ(Point::neighbour[0], Point(0, -1));
    EXPECT_EQ(Point::neighbour[7], Point(-1, -1));
    for (auto [other, adjacent] : {std::pair(Point(5, 9), true), {{4, 5}, true}, {{4, 4}, false}, {{6, 6}, false}}) {
        EXPECT_EQ(Point(4, 4).CheckAdjacent(other), adjacent) << other.ToString();
    }
}

TEST(Point, PutsLargerOnesFirst)
{
    EXPECT_EQ(Point(1, 2).ComparTo({0, 0}), -1);
    EXPECT_EQ(Point(0, 0).ComparTo({1, 2}), 1);
    EXPECT_EQ(Point(3, 0).ComparTo({1, 2}), 0);
}
