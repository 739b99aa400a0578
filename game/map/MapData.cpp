#include "game/map/MapData.h"

#include <game_data.pb.h>

#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "game/core/ConnectionConfig.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/Purification.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapMgr.h"
#include "game/map/MapPicture.h"
#include "game/map/records/DataConvert.h"
#include "game/map/saves/CellRows.h"
#include "game/presentation/AnimMgr.h"
#include "game/storage/LocalCache.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"

namespace {

struct State {
    MapSnapshot island;
};
engine::PerGame<State> S;

MapGridGameData ReadCell(const GameProto::Grid_data& grid, const MapDataCache& landTemplate)
{
    MapGridGameData cell;
    cell.x = int32_t(grid.coord().x());
    cell.y = int32_t(grid.coord().y());
    if (grid.has_terrain()) {
        cell.hasTerrain = int32_t(grid.terrain().id());
        // The server does not send the vegetation, so it is taken from the template.
        size_t index = size_t(cell.x) * size_t(landTemplate.height) + size_t(cell.y);
        bool isKnown = cell.y < landTemplate.height && index < landTemplate.playerDataList.size();
        if (isKnown) cell.hasVegetation = landTemplate.playerDataList[index].hasVegetation;
    }
    cell.purificationLevel = int32_t(grid.dead_level());
    cell.sealLockId = int32_t(grid.seallock_id());
    if (grid.has_entity()) cell.entityId = int32_t(grid.entity().id());
    return cell;
}

// The whole island from the player's database. Only earlier versions of the game saved one there.
std::optional<MapSnapshot> KeptIsland()
{
    engine::SqlTable rows = LocalCache::LoadTable("base_camp_map_data");
    if (rows.Size() == 0) return {};
    auto row = rows[rows.Size() - 1];
    try {
        MapSnapshot island{engine::FromJson<MapDataCache>(row["data"].Text()), {}, {}};
        std::string purification = row["purification_data"].Text(), objects = row["entity_data"].Text();
        if (!purification.empty()) {
            island.purification = engine::FromJson<MapGridPurificationDataCache>(purification);
        }
        if (!objects.empty()) island.objects = engine::FromJson<EntityAndMonsterDataCache>(objects);
        return island;
    } catch (const engine::JsonError& error) {
        Debug::LogErrorFormat("The island in the player's database is left out: {0}", error.what());
        return {};
    }
}

// The map that comes with the game. Every player's island has the same land.
MapDataCache PackagedIsland()
{
    MapDataCache island = MapPicture::Packaged(MapData::BASE_CAMP_MAP_NAME).map;
    if (island.playerDataList.empty()) Debug::LogError("大本营数据不存在!");
    return island;
}

// What this device last saved of each object: the time left on its timers, and the progress of building sites.
std::vector<MapObjectGameData> SavedTimers()
{
    std::vector<MapObjectGameData> kept;
    if (!LocalCache::HasStore()) {
        AnimMgr::PlayThirdLevelTip(Words::CannotSave, ConnectionConfig::Get().supportAddress);
    }
    if (!LocalCache::CheckHasTable(CellRows::BASE_CAMP_MAP_OBJECT_LOCAL_DATA_TABLE_NAME)) {
        if (std::optional<MapSnapshot> island = KeptIsland()) kept = std::move(island->objects.entityList);
        return kept;
    }
    for (auto row : LocalCache::LoadTable(CellRows::BASE_CAMP_MAP_OBJECT_LOCAL_DATA_TABLE_NAME)) {
        MapObjectGameData& record = kept.emplace_back();
        record.id = row["id"].Int();
        record.x = row["x"].Int();
        record.y = row["y"].Int();
        record.dead_time = row["dead_time"].Int();
        record.collect_recharge_time = row["collect_recharge_time"].Int();
        record.spawn_recharge_time = row["spawn_recharge_time"].Int();
        record.tap_recharge_time = row["tap_recharge_time"].Int();
        record.foundation_progress = row["foundation_progress"].Int();
    }
    return kept;
}

// Starts the object's timers from the beginning, with the longest time where the tables give a range.
void StartTimers(MapObjectGameData& record)
{
    const HarvestEventData* harvest = TableDataMgr::GetSingleHarvestEventData(record.id);
    if (harvest && harvest->cooldown > 0) record.collect_recharge_time = harvest->cooldown;
    const SpawnEventData* spawn = TableDataMgr::GetSingleSpawnEventData(record.id);
    if (spawn && spawn->interval.size() > 1) record.spawn_recharge_time = spawn->interval[1];
    const TapEventData* tap = TableDataMgr::GetSingleTapEventData(record.id);
    if (tap && tap->cooldown > 0) record.tap_recharge_time = tap->cooldown;
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(record.id);
    if (!row || row->liveTime.size() < 2) return;
    if (record.id == MapObject::OBJECT_ID_SPECIAL_BALL) return;  // the server has sent its delete_time
    record.dead_time = row->liveTime[1];
    record.delete_time = row->liveTime[1] + TimerMgr::GetSeconds();
}

// Completes the server's objects with the timers that this device has saved, for the server does not know them.
void RestoreTimers(std::vector<MapObjectGameData>& objects)
{
    const std::vector<MapObjectGameData> kept = SavedTimers();
    engine::Dict<MapObjectGameDataKey, const MapObjectGameData*> places;
    for (const MapObjectGameData& record : kept) places[{record.x, record.y, record.id, 0}] = &record;
    for (MapObjectGameData& record : objects) {
        if (kept.empty()) StartTimers(record);
        const auto* found = places.Find({record.x, record.y, record.id, 0});
        if (!found) continue;
        record.dead_time = (*found)->dead_time;
        record.collect_recharge_time = (*found)->collect_recharge_time;
        record.spawn_recharge_time = (*found)->spawn_recharge_time;
        record.tap_recharge_time = (*found)->tap_recharge_time;
        record.foundation_progress = (*found)->foundation_progress;
    }
}

}  // namespace

const MapSnapshot& MapData::Island() { return S().island; }

MapDataCache MapData::GetMapDataCache()
{
    std::optional<MapSnapshot> kept = KeptIsland();
    return kept ? std::move(kept->map) : PackagedIsland();
}

void MapData::LoadGameDataFromLocalCache()
{
    const std::optional<MapSnapshot> kept = KeptIsland();
    MapSnapshot& island = S().island = kept ? *kept : MapSnapshot{PackagedIsland(), {}, {}};
    if (!island.purification.purificationList.empty()) return;
    if (kept) Debug::Log("The saved island does not say how far its land is cured", LogFontSize::General, "red");
    for (const MapGridGameData& cell : island.map.playerDataList) {
        island.purification.purificationList.push_back({cell.x, cell.y, 0});
    }
}

void MapData::LoadDataFromServer(const GameProto::Game_data& data)
{
    const GameProto::Camp_data& camp = data.camp_data();
    MapDataCache landTemplate = GetMapDataCache();
    MapSnapshot& island = S().island = {};
    island.map.width = int32_t(camp.map_size().width());
    island.map.height = int32_t(camp.map_size().height());
    for (const GameProto::Grid_data& grid : camp.grid()) {
        MapGridGameData cell = ReadCell(grid, landTemplate);
        island.map.playerDataList.push_back(cell);
        island.purification.purificationList.push_back({cell.x, cell.y, int32_t(grid.cure_count())});
        if (grid.has_entity()) {
            island.objects.entityList.push_back(DataConvert::ConverServeMapObjectData(grid.entity(), cell.x, cell.y));
        }
    }
    RestoreTimers(island.objects.entityList);
    for (const GameProto::Monster_id_data& kind : data.monster_list()) {
        for (const GameProto::Monster_data& monster : kind.list()) {
            island.objects.entityList.push_back(
                DataConvert::ConverServerMapObjectData(monster, int32_t(kind.monster_id())));
        }
    }
}

void MapData::BaseCampLocaCacheChange()
{
    if (!OnIsland()) return;  // another map is on the screen
    if (MapBuild::IsMapInitialzeLoading() || MapCells::MapGrids().empty()) return;
    Purification::LetAllArrive();
    CellRows::UpdateAllMapObject();
    S().island = MapPicture::Now(S().island);
}

MapSnapshot MapData::PlunderedLand(const GridList& grid)
{
    constexpr int32_t darkness = 1;  // id of the DeadLandData that is put under objects which raiders may not take
    MapSnapshot land{PackagedIsland(), {}, {}};
    engine::Dict<Point, MapGridGameData*> cells;
    for (MapGridGameData& cell : land.map.playerDataList) {
        cell.entityId = cell.purificationLevel = cell.sealLockId = 0;  // the packaged values are those of a new player
        cells[{cell.x, cell.y}] = &cell;
    }
    for (const GameProto::Grid_data& theirs : grid) {
        MapGridGameData** found = cells.Find({int32_t(theirs.coord().x()), int32_t(theirs.coord().y())});
        if (!found) continue;
        MapGridGameData& cell = **found;
        cell.purificationLevel = int32_t(theirs.dead_level());
        cell.sealLockId = int32_t(theirs.seallock_id());
        const MapObjectData* object = TableDataMgr::GetSingleMapObjectData(int32_t(theirs.entity().id()));
        if (!object || cell.sealLockId != 0 || theirs.terrain().id() == 0) continue;
        cell.entityId = object->id;
        bool isOpen = object->canScramble || object->objectType == MapObject::SleepBuilding_ObjectType;
        if (!isOpen && cell.purificationLevel == 0) cell.purificationLevel = darkness;
    }
    return land;
}

std::string MapData::VectorToText(engine::Vec2 vector)
{
    return "{" + engine::ToText(vector.x) + "," + engine::ToText(vector.y) + "}";
}

engine::Vec2 MapData::VectorFromText(std::string_view text)
{
    std::string parts(text);
    std::ranges::replace_if(parts, [](char letter) { return letter == '{' || letter == '}'; }, ',');
    std::vector<float> numbers;
    for (const std::string& part : engine::text::Split(parts, ',')) {
        if (std::optional<double> number = engine::text::ToDouble(part)) numbers.push_back(float(*number));
    }
    numbers.resize(std::max(numbers.size(), size_t(2)));
    return {numbers[0], numbers[1]};
}
