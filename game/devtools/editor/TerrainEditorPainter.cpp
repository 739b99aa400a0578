#include "game/devtools/editor/TerrainEditorPainter.h"

#include "game/map/entities/MapObject.h"
#include "game/map/tiles/TileMap.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

TerrainEditorPainter::TerrainEditorPainter(TerrainEditorMap& map, TileMap& layerCopy) : map(map), layerCopy(layerCopy)
{
    layerCopy.OnUpdateTileAt().Add(this, [this](Point cell) {
        if (!isCopying) region.push_back(cell);
    });
}

// ---- what is painted

int32_t TerrainEditorPainter::Chosen() const
{
    switch (layoutType) {
        case EditoryLayoutType::Vegetation:
            return currentSelectVegetationItemData ? currentSelectVegetationItemData->id : 0;
        case EditoryLayoutType::Object:
            return currentSelectObjectItemData ? currentSelectObjectItemData->id : 0;
        case EditoryLayoutType::Purification:
            return purificationLevel;
        default:
            return sealLockId;
    }
}

int32_t& TerrainEditorPainter::ValueOf(MapGridGameData& record) const
{
    int32_t* const values[] = {&record.hasVegetation, &record.entityId, &record.purificationLevel, &record.sealLockId};
    return *values[size_t(layoutType)];
}

void TerrainEditorPainter::Pick(Point cell)
{
    const MapGridGameData* record = layoutType == EditoryLayoutType::Object ? map.ObjectOver(cell) : map.At(cell);
    MapGridGameData there = record ? *record : MapGridGameData();
    int32_t value = ValueOf(there);
    if (value == 0) return;
    if (layoutType == EditoryLayoutType::Vegetation) {
        currentSelectVegetationItemData = TableDataMgr::GetSingleVegetationData(value);
    } else if (layoutType == EditoryLayoutType::Object) {
        currentSelectObjectItemData = TableDataMgr::GetSingleMapObjectData(value);
    } else if (layoutType == EditoryLayoutType::Purification) {
        purificationLevel = value;
    } else {
        sealLockId = value;
    }
}

// ---- the copy of the layer. Sea and bridges have no tile; empty land has the tile for the value 0, so that a fill
// stops at the shore

const ScriptableTile* TerrainEditorPainter::TileFor(int32_t value)
{
    return &tiles.try_emplace(value, std::to_string(value)).first->second;
}

const ScriptableTile* TerrainEditorPainter::TileOf(const MapGridGameData& record)
{
    MapGridGameData copy = record;
    return record.hasVegetation ? TileFor(ValueOf(copy)) : nullptr;
}

void TerrainEditorPainter::CopyLayer()
{
    isCopying = true;
    layerCopy.ResizeMap(map.Width(), map.Height(), TileMap::Tiles::Drop);
    layerCopy.Reset();
    for (const MapGridGameData& record : map.Data().playerDataList) {
        layerCopy.SetTileAt({record.x, record.y}, TileOf(record), TileMap::Neighbours::Stay);
    }
    isCopying = false;
}

const std::vector<Point>& TerrainEditorPainter::Region(Point cell, ScriptableTool& with)
{
    return with.GetRegion(cell, TileFor(Chosen()), &layerCopy);
}

// ---- strokes

void TerrainEditorPainter::Press(Point cell, ScriptableTool& with, bool erases)
{
    Release();
    if (Chosen() == 0 && !erases) return refused.Raise("先选一样要画的");
    map.BeginOperation();
    CopyLayer();
    tool = &with;
    currentScriptableTile = erases ? &nothing : TileFor(Chosen());
    lastGridPoint = cell;
    tool->GetRegion(cell, currentScriptableTile, &layerCopy);
    tool->OnClickDown(cell, currentScriptableTile, &layerCopy);
    BrushTile();
}

// Also paints the cells between the last one and this one, because a quick pointer skips some.
void TerrainEditorPainter::Move(Point cell)
{
    if (!tool) return;
    for (Point next : Line::Between(lastGridPoint, cell)) {
        if (next == lastGridPoint) continue;
        lastGridPoint = next;
        tool->GetRegion(next, currentScriptableTile, &layerCopy);
        tool->OnClick(next, currentScriptableTile, &layerCopy);
    }
    BrushTile();
}

void TerrainEditorPainter::Release()
{
    if (!tool) return;
    tool->GetRegion(lastGridPoint, currentScriptableTile, &layerCopy);
    tool->OnClickUp(lastGridPoint, currentScriptableTile, &layerCopy);
    BrushTile();
    tool = nullptr;
    map.FinishOperation();
}

void TerrainEditorPainter::BrushTile()
{
    map.BatchChanges([this] { PaintRegion(); });
}

// Paints the map as the tool has painted layerCopy, up to the first cell that cannot take the chosen object.
void TerrainEditorPainter::PaintRegion()
{
    for (Point cell : std::exchange(region, {})) {
        const MapGridGameData* found = map.At(cell);
        if (!found) continue;
        MapGridGameData record = *found;
        const ScriptableTile* painted = layerCopy.GetTileAt(cell);
        bool erases = !painted || painted == &nothing;
        if (layoutType != EditoryLayoutType::Vegetation && !record.hasVegetation && Chosen() != 0) {
            constexpr const char* reasons[] = {"", "空位置不可以放置物件", "空位置不可以放置遮罩",
                                               "空位置不可以进行锁定"};
            noGround.Raise(reasons[size_t(layoutType)]);
            if (layoutType == EditoryLayoutType::Object) return;
            continue;
        }
        if (layoutType == EditoryLayoutType::Vegetation) {
            if (erases) {
                record = {.x = cell.x, .y = cell.y, .vegetationHue = record.vegetationHue};
            } else {
                record.hasTerrain = 1;
                record.hasVegetation = currentSelectVegetationItemData->id;
                record.vegetationHue = currentSelectVegetationItemData->hueValue;
            }
        } else if (layoutType == EditoryLayoutType::Object) {
            if (erases) {
                const MapGridGameData* anchor = map.ObjectOver(cell);
                if (!anchor) continue;
                record = *anchor;
                record.entityId = 0;
            } else {
                if (!HasRoom(cell, *currentSelectObjectItemData)) return;
                record.entityId = currentSelectObjectItemData->id;
            }
        } else {
            ValueOf(record) = erases ? 0 : Chosen();
        }
        map.Put(record);
    }
}

bool TerrainEditorPainter::HasRoom(Point cell, const MapObjectData& row, const MapGridGameData* carried)
{
    Point area = MapObject::AreaOf(row);
    for (int32_t x = 0; x < area.x; x++) {
        for (int32_t y = 0; y < area.y; y++) {
            const MapGridGameData* below = map.At(cell + Point(x, y));
            if (!below || (!carried && !below->hasVegetation)) return false;
            const MapGridGameData* other = map.ObjectOver(cell + Point(x, y));
            if (other && other != carried) return refused.Raise("必须先移除物件 才可以继续放置物件"), false;
        }
    }
    return true;
}

void TerrainEditorPainter::PickUpOrPutDown(Point cell)
{
    const MapGridGameData* there = map.At(cell);
    if (!there || there->hasTerrain > 1) return;  // bridges stay where they are
    if (there->hasTerrain) {
        copyPoint = cell;
        return;
    }
    const MapGridGameData* taken = copyPoint ? map.At(*copyPoint) : nullptr;
    if (!taken) return;
    const MapObjectData* object = TableDataMgr::GetSingleMapObjectData(taken->entityId);
    if (object && !HasRoom(cell, *object, taken)) return;
    MapGridGameData moved = *taken;
    copyPoint.reset();
    map.BeginOperation();
    map.Put({.x = moved.x, .y = moved.y});
    moved.x = cell.x;
    moved.y = cell.y;
    map.Put(moved);
    map.FinishOperation();
}
