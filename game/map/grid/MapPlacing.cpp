#include "game/map/grid/MapPlacing.h"

#include "engine/core/Random.h"
#include "engine/scene/Node.h"
#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/LandChanges.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/records/DataConvert.h"
#include "game/map/saves/CellRows.h"
#include "game/map/tiles/DecorateTerrain.h"
#include "game/map/tiles/MapLayers.h"
#include "game/map/tiles/MapTiles.h"
#include "game/map/tiles/Wall.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Node;

namespace {

constexpr int32_t decorationRate = 30;  // per cent of the walls that show a decoration

TileObjectRenderer& Renderer() { return *MapLayers::Get().entityRenderer; }

// Ties a piece of land to the one cell that it covers.
MapObject* Settle(MapGrid& cell, Node* made)
{
    if (!made) return nullptr;
    auto* object = made->Get<MapObject>();
    object->SetStaticPos(cell.point);
    object->staticMapGridList = {&cell};
    return object;
}

// The next four are called when a cell of their layer has changed. `made` is the node that now stands there, or null.
void WallOnRenderTile(Point point, Node* made)
{
    MapGrid* cell = MapCells::GetMapGridData(point);
    if (!cell) return;
    cell->wall = Settle(*cell, made);
    auto* wall = made ? made->Get<Wall>() : nullptr;
    if (wall) wall->SetGround(TableDataMgr::GetSingleVegetationData(cell->vegetationId));
    auto* decoration = made ? made->GetWithin<DecorateTerrain>() : nullptr;
    if (!decoration) return;
    if (engine::Random::Shared().Int(0, 100) < decorationRate) {
        decoration->RandomInstance();
    } else {
        decoration->HideAll();
    }
}

void VegetationOnRenderTile(Point point, Node* made)
{
    MapGrid* cell = MapCells::GetMapGridData(point);
    if (!cell) return;
    MapObject* ground = Settle(*cell, made);
    if (ground) ground->isVegetation = true;
    cell->SetVegetation(ground);
}

void SealLockOnRenderTile(Point point, Node* made)
{
    MapGrid* cell = MapCells::GetMapGridData(point);
    if (!cell) return;
    MapObject* cover = Settle(*cell, made);
    if (cover) cover->isSealLock = true;
    cell->sealLock = cover;
}

void EntityOnRenderTile(Point point, Node* made)
{
    MapGrid* cell = MapCells::GetMapGridData(point);
    if (!cell) return;
    if (!made) {
        cell->entity = {};
        return;
    }
    auto* object = made->Get<MapObject>();
    object->isBridge = !object->HasRow();  // a bridge stays visible, although its cell is locked
    object->isEntity = !object->isBridge;
    MapPlacing::SetMapObjectEntity(point, *object);
}

// Frees the cells that still refer to the object. The others may hold another object by now.
void LeaveCells(const MapObject& entity, const std::vector<MapGrid*>& cells)
{
    for (MapGrid* cell : cells) {
        if (cell->entity.Get() != &entity) continue;
        cell->entity = {};
        Renderer().ChangeTileMap(cell->point, nullptr);
    }
}

}  // namespace

void MapPlacing::AddLayerHandlers(MapLayers& layers)
{
    struct Link {
        TileObjectRenderer* renderer;
        void (*onRenderTile)(Point, Node*);
    };
    for (auto [renderer, onRenderTile] :
         {Link{layers.wallRenderer, WallOnRenderTile}, Link{layers.vegetationRenderer, VegetationOnRenderTile},
          Link{layers.entityRenderer, EntityOnRenderTile}, Link{layers.sealLockRenderer, SealLockOnRenderTile}}) {
        renderer->OverrideCreateInstance().Add(
            [](Point, const std::string& name) { return MapRegistry::GetTileObjectFromPool(name); });
        renderer->OverrideDestoryInstance().Add([](Point, Node* node) { MapRegistry::PutTileObjectIntoPool(node); });
        renderer->OnRenderTile().Add(onRenderTile);
    }
}

// ---- existing objects

void MapPlacing::SetMapObjectEntity(Point point, MapObject& entity)
{
    const bool wasOnDeadLand = !entity.staticMapGridList.empty() && !entity.IsPurified();
    LeaveCells(entity, entity.staticMapGridList);
    const Point area = entity.Area();
    entity.staticMapGridList = MapCells::GetContainMapGridDatas(point, area);
    if (int32_t(entity.staticMapGridList.size()) < area.x * area.y) {
        Debug::LogErrorFormat("你所给出的格子并不再地图范围内 ---- 》》》》》出现问题了{0}--{1}", MapCells::MapWidth(),
                              MapCells::MapHeight());
    }
    for (MapGrid* cell : entity.staticMapGridList) {
        cell->entity = &entity;
        Renderer().ChangeTileMap(cell->point, entity.node);
    }
    entity.SetStaticPos(point);
    CellRows::UpdateMapObjectTable(entity.StaticPos(), &entity);
    SetMapObjectToNormolPostion(entity, point);
    if (wasOnDeadLand && entity.IsPurified()) LandChanges::Revive(entity);
}

void MapPlacing::TakeOutMapObjectEntity(MapObject& entity)
{
    CellRows::UpdateMapObjectTable(entity.StaticPos(), nullptr);
    Renderer().SetSortingMethodOrder(entity.node, "ObjectEffect");  // in front of all objects on cells
    LeaveCells(entity, entity.staticMapGridList);
}

void MapPlacing::MoveMapObject(Point point, MapObject& entity)
{
    engine::Vec3 from = entity.node->WorldPosition();
    TakeOutMapObjectEntity(entity);
    SetMapObjectEntity(point, entity);
    AnimMgr::PlayMoveAnimation(entity, from, entity.node->WorldPosition());
}

void MapPlacing::RemoveMapObjectEntity(MapObject& entity)
{
    // An object without cells still has an anchor, on which another object may stand.
    if (!entity.staticMapGridList.empty()) CellRows::UpdateMapObjectTable(entity.StaticPos(), nullptr);
    LeaveCells(entity, entity.staticMapGridList);
    entity.staticMapGridList.clear();
    MapRegistry::RecycleEntityMapObject(&entity);
}

void MapPlacing::RemoveMapObjectEntity(Point point)
{
    MapGrid* cell = MapCells::GetMapGridData(point);
    if (cell && cell->entity) return RemoveMapObjectEntity(*cell->entity);
    Debug::LogFormat("No object to be removed stands at {0}", point.ToString());
}

void MapPlacing::RemoveMapObjectEntityByID(int32_t id)
{
    if (MapObject* object = MapRegistry::GetMapObjectEntityByID(id)) RemoveMapObjectEntity(*object);
}

void MapPlacing::SetMapObjectToNormolPostion(MapObject& entity, Point point)
{
    entity.node->SetPosition(MapLayers::Get().entityMap->Coordinate2WorldPosition(point));
    Renderer().ReOrder(entity.CenterPos(), entity.node);
}

// ---- new objects

MapObject* MapPlacing::AddMapObjectOnGrid(Point point, int32_t entityId)
{
    MapGrid* cell = MapCells::GetMapGridData(point);
    if (!cell) {
        Debug::LogFormat("There is no cell {0} for the object {1}", point.ToString(), entityId);
        return nullptr;
    }
    const ScriptableTile* tile = MapTiles::Find("Tile" + std::to_string(entityId));
    if (!tile) {
        Debug::LogErrorFormat("需要制作预设以及simpleTile{0}", entityId);
        return nullptr;
    }
    cell->entityId = entityId;
    TileMap& layer = *MapLayers::Get().entityMap;
    // The layer records its changes for undo, which only the map editor needs. Each new operation drops the record, so
    // it does not grow as long as the game runs.
    layer.BeginOperation();
    layer.SetTileAt(point, tile, TileMap::Neighbours::Stay);
    MapObject* object = cell->entity.Get();  // SetTileAt has created it, and EntityOnRenderTile entered it here
    if (!object) return nullptr;
    object->InitializeExtraGameData();
    MapRegistry::RecordMapObjectWhenGameProcess(object);
    return object;
}

MapObject* MapPlacing::AddMapObjectOnPosition(Point point, int32_t entityId)
{
    return AddMapObjectOnPosition(MapLayers::Get().entityMap->Coordinate2WorldPosition(point), entityId);
}

MapObject* MapPlacing::AddMapObjectOnPosition(engine::Vec3 worldPos, int32_t entityId)
{
    MapObject* object = MapRegistry::CreateMapObject(entityId);
    if (object) object->node->SetPosition(worldPos);
    return object;
}

MapPlacing::Dropped MapPlacing::OutPutOneMapObject(engine::Vec3 worldPos, const MapObjectData& data,
                                                   int32_t remainAmount, PurificationPowerSourceType type,
                                                   MapSearch::Near near)
{
    Point from = MapCells::NearestCell(worldPos);
    if (data.objectType == MapObject::OBJECT_TYPE_PURIFY_POWER) {
        const LifePowerData* power = TableDataMgr::GetSingleLifePowerData(data.id);
        Purification::CreatPurificationPowerLogic(from, worldPos, data.id, power ? power->value : 0, type);
        return {};
    }
    if (data.detachGrid) {
        engine::Random& random = engine::Random::Shared();
        engine::Vec3 aside(random.Float(-0.1f, 0.1f), random.Float(-0.1f, 0.1f));
        MapObject* object = AddMapObjectOnPosition(worldPos + aside, data.id);
        if (object) object->node->SetName("object" + std::to_string(data.id));
        if (object && object->IsMonster()) DataConvert::AddMonsterToServer(*object);
        return {};
    }
    std::vector<MapGrid*> place = MapSearch::GetPlacableGrids(from, data, {}, {}, near);
    MapObject* object = place.empty() ? nullptr : AddMapObjectOnGrid(place.front()->point, data.id);
    if (!object) return {.noRoom = true};
    if (object->IsSpilledHeap()) {
        object->remain_amount = remainAmount;
        object->tip.ShowMapObjectTip();
    }
    VFXMgr::PlaySynthesisVFX(worldPos);
    AnimMgr::PlayMoveAnimation(*object, worldPos, object->node->WorldPosition());
    return {.onGrid = object};
}
