#include "server/FirstIsland.h"

#include <game_data.pb.h>

#include <map>

#include "engine/assets/Asset.h"
#include "game/core/ResMgr.h"
#include "game/map/entities/JobFlags.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/map/records/MapDataCache.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

constexpr int32_t withoutEnd = MapObjectIds::INFINITE_VALUE;

// An object that nobody has tapped or harvested yet.
Map_object_data Fresh(int32_t id)
{
    Map_object_data object;
    object.set_id(uint32_t(id));
    const MapObjectData* kind = TableDataMgr::GetSingleMapObjectData(id);
    if (kind && kind->initLock) object.set_status(MAP_OBJECT_STATUS_LOCK);
    auto jobs = int32_t(MapObjectSignStateEnum::None);
    if (const TapEventData* row = TableDataMgr::GetSingleTapEventData(id); row && !row->clickTimes.empty()) {
        object.set_left_tap_count(row->clickTimes.back());
        object.set_tap_max_mount(row->clickTimes.back());
        jobs |= int32_t(MapObjectSignStateEnum::Click);
    }
    if (const HarvestEventData* row = TableDataMgr::GetSingleHarvestEventData(id)) {
        int32_t count = row->count < 0 ? withoutEnd : row->count;
        object.set_left_collect_count(count);
        object.set_collect_max_count(count);
        jobs |= int32_t(MapObjectSignStateEnum::Collect);
    }
    if (const SpawnEventData* row = TableDataMgr::GetSingleSpawnEventData(id)) {
        int32_t count = row->cooldown < 0 ? withoutEnd : row->cooldown;  // despite its name, this column is a count
        object.set_left_spawn_count(count);
        object.set_spawn_max_count(count);
        jobs |= int32_t(MapObjectSignStateEnum::Derivative);
    }
    object.set_sign_state(uint32_t(jobs));
    return object;
}

Grid_state StateOf(const MapGridGameData& cell)
{
    if (!cell.hasTerrain || cell.sealLockId) return GRID_STATE_LOCKED;
    return cell.purificationLevel ? GRID_STATE_UNLOCK_AND_DEAD : GRID_STATE_UNLOCK_AND_CURED;
}

Camp_data Read(const std::string& name)
{
    auto text = ResMgr::Load<engine::TextAsset>(name);
    if (!text) throw std::runtime_error("there is no map " + name);
    auto map = engine::FromJson<MapDataCache>(text->text);
    Camp_data island;
    island.mutable_map_size()->set_width(uint32_t(map.width));
    island.mutable_map_size()->set_height(uint32_t(map.height));
    for (const MapGridGameData& cell : map.playerDataList) {
        Grid_data& grid = *island.add_grid();
        grid.mutable_coord()->set_x(uint32_t(cell.x));
        grid.mutable_coord()->set_y(uint32_t(cell.y));
        grid.set_state(StateOf(cell));
        grid.set_dead_level(uint32_t(cell.purificationLevel));
        grid.set_seallock_id(uint32_t(cell.sealLockId));
        if (cell.hasTerrain) grid.mutable_terrain()->set_id(uint32_t(cell.hasTerrain));  // 1 land, 2 a bridge
        if (cell.entityId) *grid.mutable_entity() = Fresh(cell.entityId);
    }
    return island;
}

}  // namespace

const Camp_data& FirstIsland(const std::string& map)
{
    static std::map<std::string, Camp_data> all;
    auto known = all.find(map);
    return known != all.end() ? known->second : all.emplace(map, Read(map)).first->second;
}
