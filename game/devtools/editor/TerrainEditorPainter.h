#pragma once
#include <map>

#include "game/devtools/editor/PaintTools.h"
#include "game/devtools/editor/TerrainEditorMap.h"
#include "game/map/tiles/SimpleTile.h"

// Turns the strokes of a drawing tool into changes of the edited map. Objects, dead land and locks need ground below
// them, and objects must not overlap. The tools paint on a copy of the chosen layer, which has a tile for each
// value.
class TerrainEditorPainter : public Owner {
public:
    TerrainEditorPainter(TerrainEditorMap& map, TileMap& layerCopy);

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
    // The cells that the tool would paint if it were pressed on this cell.
    const std::vector<Point>& Region(Point cell, ScriptableTool& with);

    void Pick(Point cell);  // the next strokes paint what lies on this cell
    // Moves a cell with all that is on it to a place in the sea: the first call picks it up, the second puts it down.
    void PickUpOrPutDown(Point cell);

    // Why nothing was painted. A stroke over the sea raises `noGround` for each of its cells.
    Event<const std::string&> refused, noGround;

private:
    int32_t Chosen() const;
    int32_t& ValueOf(MapGridGameData& record) const;
    const ScriptableTile* TileOf(const MapGridGameData& record);
    const ScriptableTile* TileFor(int32_t value);
    void CopyLayer();
    void BrushTile();
    void PaintRegion();
    // `carried`: the cell from which the object is moved with its ground; null for a new object, which needs ground.
    bool HasRoom(Point cell, const MapObjectData& row, const MapGridGameData* carried = nullptr);

    TerrainEditorMap& map;
    TileMap& layerCopy;
    std::map<int32_t, SimpleTile> tiles;  // by the value that each represents
    SimpleTile nothing{"nothing"};        // erases; with a null tile, Fill would do nothing
    std::vector<Point> region;            // cells painted on layerCopy, but not yet on the map
    ScriptableTool* tool = nullptr;
    const ScriptableTile* currentScriptableTile = nullptr;
    Point lastGridPoint;
    std::optional<Point> copyPoint;
    bool isCopying = false;  // layerCopy is being filled, so changes there are no strokes
};
