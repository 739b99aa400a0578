#include "game/map/saves/CellRows.h"

#include "engine/core/Dict.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/Purification.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapBuild.h"
#include "game/map/records/DataConvert.h"
#include "game/map/saves/SaveInTime.h"
#include "game/storage/LocalCache.h"
#include "game/storage/LocalCacheTables.h"

using engine::Database;
using engine::Ref;

namespace {

constexpr float BATCH_UPDATE_INTERVAL = 1, allObjectsInterval = 360;  // seconds
constexpr int32_t noTime = 999999;                                    // for cells without an object

struct State {
    engine::Dict<Point, Ref<MapObject>> batchMapObjectDict;  // an empty reference: the object is gone
    float batchUpdateTimer = 0;
    float batchUpdateAllObjectTimer = 0;
};
engine::PerGame<State> S;

bool CanNoteChanges()
{
    return LocalCache::HasStore() && !MapBuild::IsMapInitialzeLoading() && !MapBuild::IsMapClearing() && OnIsland();
}

void InsertCell(Database& store, const MapGrid& cell)
{
    constexpr const char* insert = "INSERT INTO map_object_local_data VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)";
    const MapObject* object = CellRows::StandingAt(cell);
    if (!object) {
        return store.Run(insert, 1, cell.point.x, cell.point.y, 0, noTime, noTime, noTime, noTime, noTime);
    }
    MapObjectGameData o = DataConvert::GetMapObjectGameData(*object);
    store.Run(insert, 0, cell.point.x, cell.point.y, o.id, o.collect_recharge_time, o.spawn_recharge_time,
              o.tap_recharge_time, o.dead_time, o.foundation_progress);
}

// Writes the object into the row of its present anchor. The last condition skips rows that are up to date already, for
// writing is slow.
void WriteObject(Database& store, const MapObject& object)
{
    MapObjectGameData o = DataConvert::GetMapObjectGameData(object);
    store.Run(
        "UPDATE map_object_local_data SET delete_flag=0, id=?1, collect_recharge_time=?2, spawn_recharge_time=?3,"
        " tap_recharge_time=?4, dead_time=?5, foundation_progress=?6 WHERE x=?7 AND y=?8 AND (delete_flag, id,"
        " collect_recharge_time, spawn_recharge_time, tap_recharge_time, dead_time, foundation_progress)"
        " IS NOT (0, ?1, ?2, ?3, ?4, ?5, ?6)",
        o.id, o.collect_recharge_time, o.spawn_recharge_time, o.tap_recharge_time, o.dead_time, o.foundation_progress,
        o.x, o.y);
}

}  // namespace

MapObject* CellRows::StandingAt(const MapGrid& cell)
{
    MapObject* object = cell.entity.Get();
    if (!object || object->isBridge || object->staticMapGridList.empty()) return nullptr;
    return object->staticMapGridList.front() == &cell ? object : nullptr;
}

void CellRows::CreatMapObjectLocalDataTable()
{
    if (!CanNoteChanges() || LocalCache::CheckHasTable(BASE_CAMP_MAP_OBJECT_LOCAL_DATA_TABLE_NAME)) return;
    Database& store = LocalCache::Store();
    Database::Transaction all(store);
    store.Execute(LocalTable::Find(BASE_CAMP_MAP_OBJECT_LOCAL_DATA_TABLE_NAME)->CreateText());
    store.Execute("CREATE INDEX map_object_local_data_index ON map_object_local_data (x ASC, y ASC)");
    for (const MapGrid* cell : MapCells::MapGrids()) InsertCell(store, *cell);
    all.Commit();
}

void CellRows::UpdateMapObjectTable(Point cell, MapObject* object)
{
    SaveInTime::UpdateMapObjectTable(cell, object);
    if (CanNoteChanges()) S().batchMapObjectDict[cell] = object;
}

void CellRows::UpdateAllMapObject()
{
    if (!CanNoteChanges()) return;
    Debug::Log("对地图上所有数据进行了一次全盘保存");
    S().batchUpdateAllObjectTimer = 0;
    for (const MapGrid* cell : MapCells::MapGrids()) {
        if (cell->Status() == MapGridState::Locked) continue;
        if (!cell->entity) {
            UpdateMapObjectTable(cell->point, nullptr);
        } else if (MapObject* object = StandingAt(*cell)) {
            UpdateMapObjectTable(cell->point, object);
        }
    }
    SQLExecuteNonQuery();
}

void CellRows::Update(void (*saveWholeGame)())
{
    if (!CanNoteChanges()) return;
    State& s = S();
    s.batchUpdateAllObjectTimer += engine::Time::Delta();
    // A full save also stores what only this device knows, such as the zoom. It would end the flights of life power.
    if (s.batchUpdateAllObjectTimer > allObjectsInterval && !Purification::IsPurifying()) {
        s.batchUpdateAllObjectTimer = 0;
        engine::Guard("the full save on the island", saveWholeGame);
    }
    s.batchUpdateTimer += engine::Time::Delta();
    if (s.batchUpdateTimer <= BATCH_UPDATE_INTERVAL) return;
    s.batchUpdateTimer = 0;
    SQLExecuteNonQuery();
}

// Errors are only logged, so that the player can leave the island even if the disk is full. UpdateAllMapObject notes
// the lost changes again.
void CellRows::SQLExecuteNonQuery()
{
    auto noted = std::exchange(S().batchMapObjectDict, {});
    engine::Guard("the cells of the island", [&noted] {
        // The table is created when the island is built next.
        if (noted.Empty() || !LocalCache::CheckHasTable(BASE_CAMP_MAP_OBJECT_LOCAL_DATA_TABLE_NAME)) return;
        Database& store = LocalCache::Store();
        Database::Transaction all(store);
        for (const auto& [cell, object] : noted) {
            if (object) {
                WriteObject(store, *object);
            } else {
                store.Run("UPDATE map_object_local_data SET delete_flag=1 WHERE x=? AND y=? AND delete_flag=0", cell.x,
                          cell.y);
            }
        }
        all.Commit();
    });
}

void CellRows::DropPending() { S().batchMapObjectDict.Clear(); }
