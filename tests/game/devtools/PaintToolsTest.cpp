#include "game/devtools/editor/PaintTools.h"

#include <gtest/gtest.h>

#include "engine/core/Game.h"
#include "engine/scene/Scene.h"
#include "game/map/tiles/SimpleTile.h"
#include "game/map/tiles/TileMap.h"

namespace {

struct PaintToolsTest : testing::Test {
    engine::Game game;
    TileMap& map = *engine::Scene::Root()->AddChild("Map")->Add<TileMap>();
    SimpleTile a{"a"}, b{"b"};

    // Draws one stroke through these cells, from pressing the mouse button to releasing it.
    void Draw(ScriptableTool& tool, std::vector<Point> way, const ScriptableTile* tile)
    {
        tool.GetRegion(way.front(), tile, &map);
        tool.OnClickDown(way.front(), tile, &map);
        for (Point cell : way) {
            tool.GetRegion(cell, tile, &map);
            tool.OnClick(cell, tile, &map);
        }
        tool.GetRegion(way.back(), tile, &map);
        tool.OnClickUp(way.back(), tile, &map);
    }
    std::vector<Point> CellsOf(const ScriptableTile* tile) const
    {
        std::vector<Point> cells;
        for (int32_t x = 0; x < map.MapWidth(); x++) {
            for (int32_t y = 0; y < map.MapHeight(); y++) {
                if (map.GetTileAt({x, y}) == tile) cells.push_back({x, y});
            }
        }
        return cells;
    }
};

using Cells = std::vector<Point>;

}  // namespace

TEST_F(PaintToolsTest, ShapesCoverTheirCellsInOrder)
{
    Line line;
    Rectangle frame;
    Ellipse disc, ring;
    frame.filled = ring.filled = false;
    struct {
        ScriptableTool& tool;
        Point from, to;
        Cells region;
    } cases[] = {
        {line, {0, 0}, {3, 1}, {{0, 0}, {1, 0}, {2, 1}, {3, 1}}},
        {line, {2, 2}, {0, 0}, {{2, 2}, {1, 1}, {0, 0}}},
        {frame, {2, 5}, {0, 3}, {{0, 3}, {0, 4}, {0, 5}, {1, 3}, {1, 5}, {2, 3}, {2, 4}, {2, 5}}},
        {disc, {0, 1}, {3, 1}, {{0, 1}, {1, 1}, {2, 1}, {3, 1}}},
        {disc, {0, 0}, {2, 2}, {{1, 0}, {1, 1}, {1, 2}, {0, 1}, {2, 1}}},
        {ring, {0, 0}, {2, 2}, {{1, 2}, {1, 2}, {1, 0}, {1, 0}, {2, 1}, {0, 1}, {2, 1}, {0, 1}}},
    };
    for (auto& one : cases) {
        one.tool.OnClickDown(one.from, &a, &map);
        one.tool.OnClick(one.to, &a, &map);
        EXPECT_EQ(one.tool.GetRegion(one.to, &a, &map), one.region) << one.tool.Name();
        one.tool.OnClickUp(one.to, &a, &map);
        EXPECT_EQ(one.tool.GetRegion(one.to, &a, &map), Cells{one.to}) << "the next shape did not begin anew";
    }
}

TEST_F(PaintToolsTest, BrushesFollowTheirRadiusAndShape)
{
    Brush brush;
    for (auto [radius, square, round] : {std::tuple(0, 1u, 1u), {2, 9u, 5u}, {3, 25u, 13u}}) {
        brush.radius = radius;
        brush.shape = Brush::BrushShape::Square;
        EXPECT_EQ(brush.GetRegion({9, 9}, &a, &map).size(), square);
        brush.shape = Brush::BrushShape::Circle;
        EXPECT_EQ(brush.GetRegion({9, 9}, &a, &map).size(), round);
    }
}

TEST_F(PaintToolsTest, AStrokeIsUndoneAsAWhole)
{
    Pencil pencil;
    Eraser eraser;
    Draw(pencil, {{1, 1}, {2, 1}, {3, 1}}, &a);
    EXPECT_EQ(CellsOf(&a), (Cells{{1, 1}, {2, 1}, {3, 1}}));
    Draw(eraser, {{2, 1}, {3, 1}}, &a);
    EXPECT_EQ(CellsOf(&a), (Cells{{1, 1}}));
    map.Undo();
    EXPECT_EQ(CellsOf(&a).size(), 3u);
    map.Undo();
    EXPECT_EQ(CellsOf(&a).size(), 0u);
    EXPECT_FALSE(map.CanUndo());
}

TEST_F(PaintToolsTest, AFillPaintsConnectedCellsOfOneTile)
{
    Pencil pencil;
    Fill fill;
    map.ResizeMap(4, 4, TileMap::Tiles::Drop);
    Draw(pencil, {{1, 0}, {1, 1}, {1, 2}, {0, 3}}, &a);  // the fill must not slip diagonally between the last two
    Draw(fill, {{0, 0}}, &b);
    EXPECT_EQ(CellsOf(&b), (Cells{{0, 0}, {0, 1}, {0, 2}}));
    EXPECT_TRUE(fill.GetRegion({3, 3}, nullptr, &map).empty());
    EXPECT_TRUE(fill.GetRegion({-1, 0}, &b, &map).empty());
    EXPECT_EQ(fill.GetRegion({3, 3}, &b, &map).size(), 9u);
}
