#include "game/map/MapData.h"

#include <game_data.pb.h>

#include "engine/assets/Asset.h"
#include "engine/core/Game.h"
#include "game/boot/ResMgr.h"
#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/MapRows.h"

namespace {

struct State {
    MapSnapshot island;
};
engine::PerGame<State> S;

MapGridGameData ReadCell(const GameProto::Grid_data& grid, const MapDataCache& first, size_t index)
{
    MapGridGameData cell;
    cell.x = int32_t(grid.coord().x());
    cell.y = int32_t(grid.coord().y());
    if (grid.has_terrain()) {
        cell.hasTerrain = int32_t(grid.terrain().id());
        // The server knows where there is land, but not what grows on it.
        if (index < first.playerDataList.size()) cell.hasVegetation = first.playerDataList[index].hasVegetation;
    }
    cell.purificationLevel = int32_t(grid.dead_level());
    cell.sealLockId = int32_t(grid.seallock_id());
    if (grid.has_entity()) cell.entityId = int32_t(grid.entity().id());
    return cell;
}

}  // namespace

const MapSnapshot& MapData::Island() { return S().island; }

MapDataCache MapData::GetMapDataCache()
{
    // pending: LocalCache::LoadTable()
    auto text = ResMgr::Load<engine::TextAsset>(BASE_CAMP_MAP_NAME);
    if (text) return engine::FromJson<MapDataCache>(text->text);
    Debug::LogError("大本营数据不存在!");
    return {};
}

void MapData::LoadGameDataFromLocalCache()
{
    MapSnapshot& island = S().island = {GetMapDataCache(), {}, {}};
    for (const MapGridGameData& cell : island.map.playerDataList) {
        island.purification.purificationList.push_back({cell.x, cell.y, 0});
    }
}

void MapData::LoadDataFromServer(const GameProto::Game_data* data)
{
    if (!data || !data->has_camp_data()) {
        Debug::LogError("本该使用服务器数据的情况下 但是服务器给发送的data 是个空的");
        AnimMgr::PlayThirdLevelTip("服务器给发送的Data为Null 请联系客服进行纠正");
        return;
    }
    const GameProto::Camp_data& camp = data->camp_data();
    MapDataCache first = GetMapDataCache();
    MapSnapshot& island = S().island = {};
    island.map.width = int32_t(camp.map_size().width());
    island.map.height = int32_t(camp.map_size().height());
    for (const GameProto::Grid_data& grid : camp.grid()) {
        MapGridGameData cell = ReadCell(grid, first, island.map.playerDataList.size());
        island.map.playerDataList.push_back(cell);
        island.purification.purificationList.push_back({cell.x, cell.y, int32_t(grid.cure_count())});
        if (grid.has_entity()) {
            island.objects.entityList.push_back(DataConvert::ConverServeMapObjectData(grid.entity(), cell.x, cell.y));
        }
    }
    for (const GameProto::Monster_id_data& kind : data->monster_list()) {
        for (const GameProto::Monster_data& monster : kind.list()) {
            island.objects.entityList.push_back(
                DataConvert::ConverServerMapObjectData(monster, int32_t(kind.monster_id())));
        }
    }
}

void MapData::BaseCampLocaCacheChange()
{
    if (MapBuild::IsMapInitialzeLoading() || MapCells::MapGrids().empty()) return;
    // pending: LocalCache::UpdateAllMapObject()
    MapSnapshot& island = S().island;
    island.objects = {};
    for (MapGridGameData& record : island.map.playerDataList) {
        const MapGrid* cell = MapCells::GetMapGridData(record.x, record.y);
        if (!cell) continue;
        record.purificationLevel = cell->deadLandData ? cell->deadLandData->id : 0;
        record.sealLockId = cell->sealLockId;
        const MapObject* object = cell->entity.Get();
        bool isAnchor = object && object->HasRow() && object->StaticPos() == cell->point;
        record.entityId = isAnchor ? object->Id() : 0;
        if (isAnchor) island.objects.entityList.push_back(DataConvert::GetMapObjectGameData(*object));
    }
    for (const auto& [id, objects] : MapRegistry::EntityMapObjectDic()) {
        for (const MapObject* object : objects) {
            if (object->IsMonster()) island.objects.entityList.push_back(DataConvert::GetMapObjectGameData(*object));
        }
    }
    for (PurificationData& record : island.purification.purificationList) {
        if (const MapGrid* cell = MapCells::GetMapGridData(record.x, record.y))
            record.value = cell->CurPurificationValue();
    }

    std::vector<MapObjectGameData>& objects = island.objects.entityList;
    objects.clear();
    for (const MapGridGameData& record : island.map.playerDataList) {
        if (record.entityId < 1) continue;
        objects.push_back(DataConvert::GetMapObjectGameData(*MapCells::GetMapGridData(record.x, record.y)->entity));
    }
    for (const auto& [id, kind] : MapRegistry::EntityMapObjectDic()) {
        for (const MapObject* object : kind) {
            if (object->IsMonster()) objects.push_back(DataConvert::GetMapObjectGameData(*object));
        }
    }
}
