#pragma once
#include <map>

#include "game/devtools/editor/PaintTools.h"
#include "game/devtools/editor/TerrainEditorMap.h"
#include "game/map/tiles/SimpleTile.h"

// Turns strokes of a tool into changes of the edited map, by its rules: things, dead land and locks need ground below
// them, and things a place of their own. The tools paint on a board, a copy of the layer in which each value is a tile.
class TerrainEditorPainter : public Owner {
public:
    TerrainEditorPainter(TerrainEditorMap& map, TileMap& board);

    // ---- what is painted
    EditoryLayoutType layoutType = EditoryLayoutType::Purification;
    const VegetationData* currentSelectVegetationItemData = nullptr;
    const MapObjectData* currentSelectObjectItemData = nullptr;
    int32_t purificationLevel = 1, sealLockId = 0;

    // ---- a stroke, from cell to cell; the right button erases
    void Press(Point cell, ScriptableTool& with, bool erases);
    void Move(Point cell);
    void Release();
    bool IsPainting() const { return tool != nullptr; }
    const std::vector<Point>& Region(Point cell, ScriptableTool& with);  // what it would paint from there

    void Pick(Point cell);  // the next strokes paint what lies there
    // Carries all that a cell has to one without land: the first call takes it up, the second lays it down.
    void Carry(Point cell);

    Event<const std::string&> refused;  // why nothing was painted

private:
    int32_t Chosen() const;
    int32_t& ValueOf(MapGridGameData& record) const;
    const ScriptableTile* TileOf(const MapGridGameData& record);
    const ScriptableTile* TileFor(int32_t value);
    void CopyLayer();
    void BrushTile();
    void PaintRegion();
    bool PaintObject(MapGridGameData record);
    bool HasRoom(Point cell, const MapObjectData& row);

    TerrainEditorMap& map;
    TileMap& board;
    std::map<int32_t, SimpleTile> tiles;  // by the value that each stands for
    SimpleTile nothing{"nothing"};
    std::vector<Point> region;  // painted since the last look
    ScriptableTool* tool = nullptr;
    const ScriptableTile* ink = nullptr;
    Point last;
    std::optional<Point> copyPoint;
    bool isCopying = false;  // the layer to the board, which is no painting
};
