#pragma once
#include "engine/Names.h"
#include "game/map/grid/Point.h"

class TileMap;
namespace engine {
class LineView;
}

// The lines that the map editor draws over its map: the grid, a marker below the pointer as large as the object that
// would be placed there, and the cells that a stroke is about to paint.
class MapUtil : public Component {
public:
    void Created() override;

    void DrawMapGridLine(int32_t width, int32_t height);
    void EnableDraw();  // shows all lines
    void DisableDraw();

    void DrawGridHightLight(Point area);
    void MoveHighLight(Point cell);

    void DrawListLineGrid(const std::vector<Point>& cells);
    void ClearLineList() { DrawListLineGrid({}); }

private:
    void AddGrid(engine::LineView& lines, Point from, Point to) const;

    TileMap* FIELD(tileMap);
    // The lines of the grid, of the marker, and of the cells that a stroke is about to paint.
    engine::LineView *FIELD(line), *FIELD(newLine), *FIELD(listLine);
    Node* FIELD(tran);  // holds the marker
};
