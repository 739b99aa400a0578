#include "tests/game/map/SmallMap.h"

#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"

SmallMap::SmallMap(std::vector<std::string> rows, std::vector<Kind> givenKinds) : kinds(std::move(givenKinds))
{
    Row<VegetationData>(2) = {.id = 2, .type = 1, .saturation = 1, .brightness = 1};
    Row<DeadLandData>(1) = {.id = 1, .saturation = 0.3f, .brightness = 0.9f, .pureNeed1 = 10, .exp = 1};
    for (const Kind& kind : kinds) {
        MapObjectData& row = Row<MapObjectData>(kind.id);
        row.save = row.canMerge = row.canDrag = true;
        row.area = {kind.side, kind.side};
    }
    snapshot.map.width = int32_t(rows[0].size());
    snapshot.map.height = int32_t(rows.size());
    for (int32_t x = 0; x < snapshot.map.width; x++) {
        for (int32_t y = 0; y < snapshot.map.height; y++) {
            char sign = rows[rows.size() - 1 - size_t(y)][size_t(x)];
            MapGridGameData cell{.x = x, .y = y};
            cell.hasTerrain = sign != '~';
            cell.hasVegetation = sign == '~' ? 0 : 2;
            cell.purificationLevel = sign == 'd';
            cell.sealLockId = sign == '#' ? 101 : 0;
            for (const Kind& kind : kinds) {
                if (kind.letter == sign) cell.entityId = kind.id;
            }
            snapshot.map.playerDataList.push_back(cell);
        }
    }
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    Build();
}

void SmallMap::Build()
{
    MapMgr::LoadMapInitialzeData(snapshot);
    while (MapMgr::IsMapInitialzeLoading()) Step(1 / 30.0);
}

MapObject* SmallMap::At(int32_t x, int32_t y) { return Cell(x, y).entity.Get(); }

std::vector<std::string> SmallMap::Land()
{
    std::vector<std::string> rows(size_t(MapMgr::MapHeight()), std::string(size_t(MapMgr::MapWidth()), ' '));
    for (const MapGrid* cell : MapMgr::MapGrids()) {
        char& sign = rows[rows.size() - 1 - size_t(cell->point.y)][size_t(cell->point.x)];
        sign = !cell->Vegetation()                             ? '~'
               : cell->Status() == MapGridState::Locked        ? '#'
               : cell->Status() == MapGridState::UnlockButDead ? 'd'
                                                               : '.';
        if (!cell->entity) continue;
        sign = '?';
        for (const Kind& kind : kinds) {
            if (kind.id == cell->entity->Id() && cell->entity->StaticPos() == cell->point) sign = kind.letter;
        }
    }
    return rows;
}

engine::Vec2 OnScreen(Point cell)
{
    return CameraGestureMgr::Instance()->gameCamera->WorldToScreen(MapMgr::GetWorldPosByPointCenter(cell));
}
