#include "game/map/saves/SaveInTime.h"

#include "engine/assets/Files.h"
#include "engine/assets/PutAside.h"
#include "engine/core/Dict.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/scene/Fields.h"
#include "game/core/ConnectionConfig.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/MapBuild.h"
#include "game/map/records/DataConvert.h"
#include "game/map/saves/CellRows.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/MapRows.h"
#include "game/tables/Words.h"

using engine::Database;
using engine::Dict;
using engine::Ref;

COMPONENT(SaveInTime)

namespace {

constexpr float BATCH_UPDATE_INTERVAL = 0.1f;  // seconds

// In map_monster_data, `id` is a dragon's unique number and `carry_id` its table id.
constexpr const char* Definitions = R"(
    CREATE TABLE `map_object_data` (`delete_flag` INTEGER, `id` INTEGER, `x` INTEGER, `y` INTEGER, `dead_time` INTEGER,
        `left_collect_count` INTEGER, `current_max_collect_mount` INTEGER, `collect_recharge_time` INTEGER,
        `left_spawn_count` INTEGER, `spawn_max_mount` INTEGER, `spawn_recharge_time` INTEGER,
        `left_tap_count` INTEGER, `tap_max_mount` INTEGER, `tap_recharge_time` INTEGER, `remain_amount` INTEGER,
        `hp` INTEGER, `seal_lock` INTEGER, `purification_value` INTEGER, `purification_level` INTEGER,
        `lock_status` INTEGER);
    CREATE INDEX `map_object_data_index` ON `map_object_data` (`x` ASC, `y` ASC);
    CREATE TABLE `map_monster_data` (`id` INTEGER, `delete_flag` INTEGER, `carry_id` INTEGER);
)";

// The changes noted since the last batch. An empty reference means that the object or dragon is gone.
struct State {
    std::optional<Database> dbConnection;
    bool batchMode = true;
    Dict<Point, Ref<MapObject>> batchMapObjectDict;
    Dict<Point, Ref<MapGrid>> batchMapGridDict;
    Dict<int32_t, Ref<MapObject>> batchMonsterList;
    float batchUpdateTimer = 0;

    void DropBatch()
    {
        batchMapObjectDict.Clear();
        batchMapGridDict.Clear();
        batchMonsterList.Clear();
    }
};
engine::PerGame<State> S;

bool IsOff() { return MapBuild::IsMapInitialzeLoading() || MapBuild::IsMapClearing() || !InFestival(); }

int32_t DeadLandLevel(const MapGrid& grid) { return grid.deadLandData ? grid.deadLandData->id : 0; }

void InsertCell(Database& database, const MapGrid& grid)
{
    const MapObject* object = CellRows::StandingAt(grid);
    MapObjectGameData o = object ? DataConvert::GetMapObjectGameData(*object) : MapObjectGameData();
    database.Run("INSERT INTO `map_object_data` VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)",
                 !object, o.id, grid.point.x, grid.point.y, o.dead_time, o.left_collect_count,
                 o.current_max_collect_mount, o.collect_recharge_time, o.left_spawn_count, o.spawn_max_mount,
                 o.spawn_recharge_time, o.left_tap_count, o.tap_max_mount, o.tap_recharge_time, o.remain_amount,
                 o.current_HP, grid.sealLock ? grid.sealLockId : 0, grid.CurPurificationValue(), DeadLandLevel(grid),
                 o.status);
}

// Writes the object into the row of its present anchor.
void WriteObject(Database& database, const MapObject& object)
{
    MapObjectGameData o = DataConvert::GetMapObjectGameData(object);
    database.Run(
        "UPDATE `map_object_data` SET delete_flag=0, id=?, dead_time=?, left_collect_count=?,"
        " current_max_collect_mount=?, collect_recharge_time=?, left_spawn_count=?, spawn_max_mount=?,"
        " spawn_recharge_time=?, left_tap_count=?, tap_max_mount=?, tap_recharge_time=?, remain_amount=?, hp=?,"
        " lock_status=? WHERE x=? AND y=?",
        o.id, o.dead_time, o.left_collect_count, o.current_max_collect_mount, o.collect_recharge_time,
        o.left_spawn_count, o.spawn_max_mount, o.spawn_recharge_time, o.left_tap_count, o.tap_max_mount,
        o.tap_recharge_time, o.remain_amount, o.current_HP, o.status, o.x, o.y);
}

void WriteBatch(State& s)
{
    Database& database = *s.dbConnection;
    if (!database.HasTable(SaveInTime::MapGridTableName)) return s.DropBatch();  // the next map makes the tables
    Database::Transaction all(database);
    for (const auto& [onlyId, monster] : s.batchMonsterList) {
        if (monster) {
            database.Run("INSERT INTO `map_monster_data` VALUES (?, 0, ?)", onlyId, monster->Id());
        } else {
            database.Run("DELETE FROM `map_monster_data` WHERE id=?", onlyId);
        }
    }
    for (const auto& [cell, object] : s.batchMapObjectDict) {
        if (object) {
            WriteObject(database, *object);
        } else {
            database.Run("UPDATE `map_object_data` SET delete_flag=1 WHERE x=? AND y=?", cell.x, cell.y);
        }
    }
    for (const auto& [cell, grid] : s.batchMapGridDict) {
        if (!grid) continue;
        database.Run(
            "UPDATE `map_object_data` SET seal_lock=?, purification_value=?, purification_level=? WHERE x=? AND y=?",
            grid->sealLockId, grid->CurPurificationValue(), DeadLandLevel(*grid), cell.x, cell.y);
    }
    all.Commit();
    s.DropBatch();
}

template <class Key, class Value>
void Note(Dict<Key, Ref<Value>>& changes, Key key, Value* changed)
{
    State& s = S();
    if (IsOff()) return;
    changes[key] = changed;
    if (!s.batchMode && s.dbConnection) engine::Guard("the festival's map", [&s] { WriteBatch(s); });
}

}  // namespace

void SaveInTime::Init(int32_t uid)
{
    State& s = S();
    s.DropBatch();
    std::string path = engine::Files::Persistent(engine::Format("{0}_in_time.db", uid));
    s.dbConnection.emplace(path);
    try {
        // SQLite keeps the statement that made each table. If one is not in Definitions, another version of the game
        // has made the table. Then all are deleted, and the next map makes them again.
        for (auto table : s.dbConnection->Query("SELECT sql FROM sqlite_master WHERE type = 'table'")) {
            if (std::string_view(Definitions).find(table[0].Text()) != std::string_view::npos) continue;
            DeleteDataTable();
            break;
        }
    } catch (const engine::DatabaseError& error) {
        Debug::LogError(error.what());
        // The next use makes a new file in place of a damaged one.
        if (!error.broken || !engine::PutAsideIfDamaged(path)) s.dbConnection.reset();
    }
}

void SaveInTime::InitializeDataTabel()
{
    State& s = S();
    s.DropBatch();
    if (IsOff() || haveCache() || !s.dbConnection) return;
    Database::Transaction all(*s.dbConnection);
    s.dbConnection->Execute(Definitions);
    InitSaveMapObjects();
    all.Commit();
}

void SaveInTime::InitSaveMapObjects()
{
    if (IsOff() || !haveCache()) return;
    Database& database = *S().dbConnection;
    Database::Transaction all(database);
    database.Run("DELETE FROM `map_object_data`");
    for (const MapGrid* grid : MapCells::MapGrids()) InsertCell(database, *grid);
    all.Commit();
}

void SaveInTime::SetBatchMode(bool isOn) { S().batchMode = isOn; }

void SaveInTime::Update()
{
    State& s = S();
    if (!s.batchMode || IsOff() || !s.dbConnection) return;
    s.batchUpdateTimer += engine::Time::Delta();
    if (s.batchUpdateTimer <= BATCH_UPDATE_INTERVAL) return;
    s.batchUpdateTimer = 0;
    if (!s.batchMapObjectDict.Empty() || !s.batchMapGridDict.Empty() || !s.batchMonsterList.Empty()) WriteBatch(s);
}

void SaveInTime::UpdateMapObjectTable(Point cell, MapObject* object) { Note(S().batchMapObjectDict, cell, object); }
void SaveInTime::UpdateMapGridTable(MapGrid& grid) { Note(S().batchMapGridDict, grid.point, &grid); }
void SaveInTime::UpdateMonsterTable(int32_t onlyId, MapObject* monster) { Note(S().batchMonsterList, onlyId, monster); }

std::string SaveInTime::GetHaveMapGridUpdateCMD(const MapObject& object, const MapGrid& grid)
{
    MapObjectGameData o = DataConvert::GetMapObjectGameData(object);
    return engine::Format(
        "UPDATE `map_object_data` SET delete_flag=0, id={0}, dead_time={1}, left_collect_count={2},"
        " current_max_collect_mount={3}, collect_recharge_time={4}, left_spawn_count={5}, spawn_max_mount={6},"
        " spawn_recharge_time={7}, left_tap_count={8}, tap_max_mount={9}, tap_recharge_time={10}, remain_amount={11},"
        " hp={12}, seal_lock={13}, purification_value={14}, purification_level={15}, lock_status={16}"
        " WHERE x={17} AND y={18};",
        o.id, o.dead_time, o.left_collect_count, o.current_max_collect_mount, o.collect_recharge_time,
        o.left_spawn_count, o.spawn_max_mount, o.spawn_recharge_time, o.left_tap_count, o.tap_max_mount,
        o.tap_recharge_time, o.remain_amount, o.current_HP, grid.sealLockId, grid.CurPurificationValue(),
        DeadLandLevel(grid), o.status, o.x, o.y);
}

bool SaveInTime::haveCache()
{
    if (S().dbConnection) return S().dbConnection->HasTable(MapGridTableName);
    AnimMgr::PlayThirdLevelTip(Words::CannotSave, ConnectionConfig::Get().supportAddress);
    return false;
}

engine::SqlTable SaveInTime::LoadTable(const char* name)
{
    std::optional<Database>& database = S().dbConnection;
    if (!database || !database->HasTable(name)) return {};
    return database->Query(std::string("SELECT * FROM ") + name);
}

void SaveInTime::DeleteDataTable()
{
    if (!haveCache()) return;
    S().dbConnection->Execute("DROP TABLE IF EXISTS map_object_data; DROP TABLE IF EXISTS map_monster_data");
}
