#include "game/map/tiles/TileMap.h"

#include <gtest/gtest.h>

#include "engine/core/Game.h"
#include "engine/scene/Scene.h"
#include "game/map/tiles/AutoTile.h"
#include "game/map/tiles/SimpleTile.h"

using engine::Vec2;
using engine::Vec3;

namespace {

struct TileMapTest : testing::Test {
    engine::Game game;
    TileMap& map = *engine::Scene::Root()->AddChild("Map")->Add<TileMap>();
    SimpleTile a{"a"}, b{"b"}, c{"c"};
    std::vector<Point> drawn;

    void Listen()
    {
        map.OnUpdateTileAt().Add([this](Point point) { drawn.push_back(point); });
    }
    void Fill(const ScriptableTile* tile)
    {
        for (int32_t x = 0; x < map.MapWidth(); x++) {
            for (int32_t y = 0; y < map.MapHeight(); y++) map.SetTileAt({x, y}, tile, TileMap::Neighbours::Stay);
        }
    }
};

}  // namespace

TEST_F(TileMapTest, FindsTheCellUnderEveryPlaceOfEveryLayout)
{
    using enum TileMap::Layout;
    struct Case {
        TileMap::Layout layout;
        TileMap::HexOrientation orientation;
    };
    constexpr auto pointy = TileMap::HexOrientation::PointySideUp, flat = TileMap::HexOrientation::FlatSideUp;
    map.node->SetPosition({10, 20, 3});
    for (auto [layout, orientation] : {Case{CartesianCoordinate, pointy},
                                       {IsometricDiamond, pointy},
                                       {IsometricDiamondFreestyle, pointy},
                                       {IsometricStaggered, pointy},
                                       {Hexagonal, pointy},
                                       {Hexagonal, flat}}) {
        map.ChangeLayout(layout);
        map.ResizeHexOrientation(orientation);
        TileMap::CellShape shape = map.Shape();
        Vec2 middle = (Vec2(0.5f, 0.5f) - shape.pivot) * shape.size;
        for (Point cell : {Point(0, 0), {2, 1}, {1, 1}, {7, 4}, {3, 6}}) {
            Vec3 place = map.Coordinate2WorldPosition(cell) + middle;
            EXPECT_EQ(map.WorldPosition2Coordinate(place), cell) << int(layout) << int(orientation) << cell.ToString();
        }
    }
}

TEST_F(TileMapTest, LaysIsometricCellsBehindEachOther)
{
    map.node->SetPosition({0, 0, 1});
    EXPECT_EQ(map.Coordinate2LocalPosition({2, 1}), Vec3(1.5f, 2.25f));
    EXPECT_FLOAT_EQ(map.Coordinate2WorldPosition(Point(3, 4)).z, 1.07f);
}

TEST_F(TileMapTest, UpdatesOnlyNeighboursThatDependOnTheTile)
{
    AutoTile shore, hedge;
    hedge.mode = AutoTile::AutoTileMode::SameTile;
    map.SetTileAndUpdateNeighbours({0, 1}, &shore);
    map.SetTileAndUpdateNeighbours({1, 0}, &hedge);
    map.SetTileAndUpdateNeighbours({2, 1}, &a);
    Listen();
    map.SetTileAndUpdateNeighbours({1, 1}, &b);
    EXPECT_EQ(drawn, (std::vector<Point>{{1, 1}, {0, 1}}));
    EXPECT_FALSE(map.SetTileAndUpdateNeighbours({-1, 0}, &b));
    EXPECT_EQ(drawn.size(), 2u);
}

TEST_F(TileMapTest, KeepsTilesWhenItGrows)
{
    map.ResizeMap(2, 2, TileMap::Tiles::Drop);
    Fill(&a);
    map.ResizeMap(3, 3, TileMap::Tiles::Keep);
    EXPECT_EQ(map.GetTileAt({1, 1}), &a);
    EXPECT_EQ(map.GetTileAt({2, 1}), nullptr);
    EXPECT_TRUE(map.IsEdge({1, 1}));
    Listen();
    map.ResizeMap(0, 4, TileMap::Tiles::Drop);
    EXPECT_EQ(map.MapWidth(), 3);
}

TEST_F(TileMapTest, UndoesAStepAtATime)
{
    auto change = [&](std::vector<const ScriptableTile*> tiles) {
        map.BeginOperation();
        for (const auto* tile : tiles) map.SetTileAndUpdateNeighbours({0, 0}, tile);
        map.FinishOperation();
    };
    change({&a});
    change({&b, &c});
    map.SetTileAndUpdateNeighbours({1, 0}, &a);  // belongs to the last step
    map.Undo();
    EXPECT_EQ(map.GetTileAt({0, 0}), &a);
    EXPECT_EQ(map.GetTileAt({1, 0}), nullptr);
    map.Redo();
    EXPECT_EQ(map.GetTileAt({0, 0}), &c);
    map.Undo();
    change({&b});
    EXPECT_FALSE(map.CanRedo());
    map.Undo();
    map.Undo();
    map.Undo();
    EXPECT_EQ(map.GetTileAt({0, 0}), nullptr);
}

TEST_F(TileMapTest, ChoosesTheVariantByTheNeighbours)
{
    AutoTile tile;
    tile.mode = AutoTile::AutoTileMode::SameTile;
    map.ResizeMap(3, 3, TileMap::Tiles::Drop);
    Fill(&a);
    map.SetTileAndUpdateNeighbours({1, 1}, &tile);
    EXPECT_EQ(tile.GetTileIndex(map, {1, 1}), 15)
        << "not all neighbours counted, although none of the cells around is empty";
    tile.isEdge = true;
    EXPECT_EQ(tile.GetTileIndex(map, {1, 1}), 0);
    map.SetTileAndUpdateNeighbours({1, 0}, &tile);
    map.SetTileAndUpdateNeighbours({0, 0}, &tile);
    EXPECT_EQ(tile.GetTileIndex(map, {1, 1}), 1);
    tile.neighbourMode = AutoTile::NeighbourMode::Eight;
    EXPECT_EQ(tile.GetTileIndex(map, {1, 1}), 1 + 128);
    tile.mode = AutoTile::AutoTileMode::NotSameTile;
    EXPECT_EQ(tile.GetTileIndex(map, {1, 1}), 255 - 1 - 128);
}

TEST_F(TileMapTest, UsesOneTemplateForMasksThatLookAlike)
{
    AutoTile tile;
    tile.neighbourMode = AutoTile::NeighbourMode::Eight;
    tile.bitmaskTemplates[61] = "coast";
    map.ResizeMap(3, 3, TileMap::Tiles::Drop);
    for (Point point : {Point(1, 1), {1, 0}, {1, 2}, {0, 1}}) map.SetTileAndUpdateNeighbours(point, &tile);
    EXPECT_EQ(tile.GetTile(map, {1, 1}), "coast")
        << "the template was not that for neighbours in the south, north and west";
    EXPECT_EQ(tile.GetTile(map, {1, 0}), "");

    std::map<int32_t, int> looks;
    for (int32_t mask = 0; mask < 256; mask++) looks[AutoTile::GetMapIndex(mask)]++;
    EXPECT_EQ(looks.size(), 47u);
    EXPECT_EQ(looks[240], 16);
}

TEST_F(TileMapTest, ChoosesByWeight)
{
    RandomTile tile({{"rare", 0}, {"common", 3}, {"some", 1}});
    std::map<std::string, int> found;
    for (int i = 0; i < 4000; i++) found[tile.GetTile(map, {})]++;
    EXPECT_EQ(found["rare"], 0);
    EXPECT_NEAR(found["common"], 3000, 200);
    EXPECT_EQ(RandomTile({{"first", 0}, {"last", 0}}).GetTile(map, {}), "last");
    EXPECT_EQ(RandomTile({}).GetTile(map, {}), "");
}
