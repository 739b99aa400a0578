#include "game/storage/LocalCache.h"

#include <game_data.pb.h>
#include <sys/wait.h>

#include "game/boot/FullSave.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/input/CameraGestureMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/saves/CellRows.h"
#include "game/map/saves/TrophyBallRows.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/LocalCacheTables.h"
#include "game/tables/MapObjectRows.h"
#include "tests/game/map/SmallMap.h"
#include "tests/TestLog.h"

namespace {

constexpr int32_t house = 30101, tree = 20101, monster = 50102;
using Lines = std::vector<std::string>;

// The rows of a table as texts, with blanks between the columns.
Lines Rows(const std::string& table)
{
    Lines rows;
    engine::SqlTable found = LocalCache::LoadTable(table);
    for (auto row : found) {
        std::string& line = rows.emplace_back();
        for (size_t i = 0; i < found.Columns().size(); i++) line += (i ? " " : "") + row[i].Text();
    }
    return rows;
}

// What the player's database has on each cell of the island: x, y and the object's id, as "00 30101", or "-" for
// nothing.
Lines Cells()
{
    Lines cells;
    for (auto row : LocalCache::LoadTable(CellRows::BASE_CAMP_MAP_OBJECT_LOCAL_DATA_TABLE_NAME)) {
        cells.push_back(row["x"].Text() + row["y"].Text() + " " + (row["delete_flag"].Int() ? "-" : row["id"].Text()));
    }
    return cells;
}

struct SavedMap : SmallMap {
    SavedMap() : SmallMap({"..#", "h.t"}, {{'h', house, 2}, {'t', tree}})
    {
        LocalCache::Init(7);
        Build();
    }
};

}  // namespace

TEST(LocalCache, HasEveryTableFromTheFirstLoginOn)
{
    TestGame game;
    EXPECT_FALSE(LocalCache::CheckHasTable("user_data"));
    game.Step(0.1);
    LocalCache::Init(7);
    for (const LocalTable& table : LocalTable::All()) {
        EXPECT_EQ(LocalCache::CheckHasTable(table.name), !table.onDemand) << table.name;
    }
    engine::SqlTable chests = LocalCache::LoadTable("level_chest_data");
    EXPECT_TRUE(chests.HasColumn("time_stamp"));
    EXPECT_EQ(chests.Size(), 0u);

    EXPECT_TRUE(LocalCache::LoadTable("Video").HasColumn("videomsg"));
    EXPECT_TRUE(LocalCache::CheckHasTable("Video"));
    EXPECT_THROW(LocalCache::LoadTable("no_such_table"), engine::DatabaseError);

    // A table is missing, as after a crash while the file was created, and another has an older schema.
    LocalCache::Store().Execute("DROP TABLE task_data; DROP TABLE trophyball_data; CREATE TABLE trophyball_data (id)");
    LocalCache::Init(8);
    LocalCache::Init(7);
    EXPECT_TRUE(LocalCache::CheckHasTable("task_data"));
    TrophyBallRows::LoadChapterTrophyball();
    EXPECT_TRUE(LocalCache::LoadTable("trophyball_data").HasColumn("value"));
}

TEST(LocalCache, TablesOfAnotherVersionGetTheNewColumnsAndKeepTheirRows)
{
    SavedMap game;
    PlayerData::SetUserName("Ann");
    PlayerData::SetCurrentGem(50);
    FullSave::SaveAllData();
    CellRows::CreatMapObjectLocalDataTable();
    Lines cells = Cells();
    ASSERT_FALSE(cells.empty());
    auto version = [] { return LocalCache::Store().Scalar("PRAGMA schema_version").Int(); };
    int32_t before = version();
    LocalCache::Init(7);
    EXPECT_EQ(version(), before) << "tables of the right version were changed";

    LocalCache::Store().Execute(
        "ALTER TABLE user_data ADD COLUMN later; ALTER TABLE user_data DROP COLUMN gem;"
        "ALTER TABLE map_object_local_data DROP COLUMN foundation_progress");
    LocalCache::Init(7);
    EXPECT_EQ(LocalCache::LoadTable("user_data")[0]["name"].Text(), "Ann");
    EXPECT_EQ(Cells(), cells);
    EXPECT_TRUE(
        LocalCache::LoadTable(CellRows::BASE_CAMP_MAP_OBJECT_LOCAL_DATA_TABLE_NAME).HasColumn("foundation_progress"));
    FullSave::SaveAllData();
    EXPECT_EQ(LocalCache::LoadTable("user_data")[0]["gem"].Int(), PlayerData::CurrentGem());
}

TEST(LocalCache, BeginsAnewWhenItsFileIsDamaged)
{
    for (int64_t from : {0, 20'000}) {
        SavedMap game;
        FullSave::SaveAllData();
        LocalCache::CloseDBConnection();
        std::string path = engine::Files::Persistent("7.db");
        ASSERT_GT(engine::Files::Size(path), from + 5000);
        engine::Files::WriteAt(path, from, std::string(5000, 'x'));
        LocalCache::Init(7);
        EXPECT_EQ(LocalCache::LoadTable("user_data").Size(), 0u);
        FullSave::SaveAllData();
        EXPECT_EQ(LocalCache::LoadTable("user_data").Size(), 1u);
        EXPECT_TRUE(engine::Files::Exists(path + ".broken"));
    }
}

TEST(LocalCache, SavesThePlayerAndTheObjectsOnTheIsland)
{
    SavedMap game;
    MapObject* dragon = MapMgr::CreateMapObject(monster, 4);
    dragon->monsterName = "Ember";
    dragon->node->SetPosition({1.5f, -0.5f});
    game.Row<MapObjectData>(72902).save = true;
    MapObject* ball = TrophyBallMgr::AddTrophyBall(engine::Vec3{1.23456f, -0.5f}, {tree, tree, house});
    ASSERT_TRUE(ball);
    PlayerData::SetUserName("Ann");
    PlayerData::SetGoldCeiling(900);

    GlobalVariable::SetGameState(GameState::LoginModel);
    FullSave::SaveAllData();
    EXPECT_EQ(Rows("user_data"), Lines{});
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    for (int save = 0; save < 2; save++) FullSave::SaveAllData();

    engine::SqlTable user = LocalCache::LoadTable("user_data");
    ASSERT_EQ(user.Size(), 1u);
    EXPECT_EQ(user[0]["name"].Text(), "Ann");
    EXPECT_EQ(user[0]["goldLimit"].Int(), 900);
    EXPECT_EQ(Rows("monster"), Lines{"4 50102 1.5 -0.5 Ember 2  2"});
    EXPECT_EQ(Rows("base_camp_floating").size(), 1u);
    engine::SqlTable standing = LocalCache::LoadTable("base_camp_object");
    ASSERT_EQ(standing.Size(), 2u);
    EXPECT_EQ(standing[1]["only_id"].Int(), 2);
    EXPECT_EQ(standing[1]["x"].Int(), 2);
}

TEST(LocalCache, RestoresThePlayersData)
{
    TestGame game;
    LocalCache::Init(7);
    std::string nextPoint = std::to_string(TimerMgr::GetSeconds() + 50);
    LocalCache::Store().Run(
        "INSERT INTO user_data VALUES ('Ann', 65538, 'a.png', 3, 4, 5, 1, 7, 8, 9, 10, 11, 12, 13, 14, 15, ?)",
        nextPoint);
    PlayerModel::LoadGameDataFromCache();
    EXPECT_EQ(PlayerData::Level(), 4);
    EXPECT_EQ(PlayerData::CurrentGold(), 10);
    PlayerModel::SaveUserData();
    EXPECT_EQ(Rows("user_data"), Lines{"Ann 65538 a.png 3 4 5 1 7 8 9 10 11 12 13 14 15 " + nextPoint});
    game.Step(51);
    EXPECT_EQ(PlayerData::CurrentAP(), 10) << "stamina no longer recovers";

    LocalCache::Init(8);
    PlayerModel::LoadGameDataFromCache();
    EXPECT_EQ(PlayerData::UserName(), "Ann") << "the empty database of another player changed the name";
}

TEST(LocalCache, KeepsTheLastCompleteSaveWhenTheNextOneIsInterrupted)
{
    SavedMap game;
    auto state = [] { return LocalCache::LoadTable("user_data")[0]["goldLimit"].Text() + " " + Cells()[4]; };
    struct Kill {
        const char* moment;  // the process is killed when it logs a line with this text
        const char* left;
    };
    // One process is killed right after the save, the other between writing the player's data and the island.
    for (Kill kill : {Kill{"保存数据成功", "2 20 -"}, Kill{"全盘保存", "1 20 20101"}}) {
        PlayerData::SetGoldCeiling(1);
        FullSave::SaveAllData();
        ASSERT_EQ(state(), "1 20 20101");
        LocalCache::CloseDBConnection();
        pid_t process = fork();
        if (process == 0) {
            // Instance() is null from now on. Without a camera, FullSave does not write its zoom into the settings
            // file, which the parent process has open.
            CameraGestureMgr::Instance()->CancelAll();
            LocalCache::Init(7);
            PlayerData::SetGoldCeiling(2);
            MapMgr::RemoveMapObjectEntity(Point(2, 0));
            engine::Log::SetHook([kill](std::string_view text, std::string_view, engine::LogLevel) {
                if (text.find(kill.moment) != text.npos) ::kill(getpid(), SIGKILL);
            });
            FullSave::SaveAllData();
            _exit(0);
        }
        int status = 0;
        waitpid(process, &status, 0);
        ASSERT_TRUE(WIFSIGNALED(status)) << "the save ended before the process was killed";
        LocalCache::Init(7);
        EXPECT_EQ(state(), kill.left) << kill.moment;
    }

    // If one table cannot be written, the whole save is taken back. The next save is complete again.
    PlayerData::SetGoldCeiling(3);
    MapMgr::RemoveMapObjectEntity(Point(2, 0));
    LocalCache::Store().Execute("ALTER TABLE trophyball_position RENAME TO elsewhere");
    EXPECT_THROW(FullSave::SaveAllData(), engine::DatabaseError);
    EXPECT_EQ(state(), "1 20 20101");
    LocalCache::Store().Execute("ALTER TABLE elsewhere RENAME TO trophyball_position");
    FullSave::SaveAllData();
    EXPECT_EQ(state(), "3 20 -");
}

TEST(LocalCache, WritesChangedCellsOnceASecond)
{
    SavedMap game;
    game.Step(0.1);
    ASSERT_EQ(Cells(), (Lines{"00 30101", "01 -", "10 -", "11 -", "20 20101", "21 -"}));
    EXPECT_EQ(Rows(CellRows::BASE_CAMP_MAP_OBJECT_LOCAL_DATA_TABLE_NAME)[5],
              "1 2 1 0 999999 999999 999999 999999 999999");

    // Of two changes to a cell the later one counts. An object that moved is stored in the row of its new cell.
    MapMgr::MoveMapObject({1, 1}, *game.At(2, 0));
    MapMgr::MoveMapObject({2, 0}, *game.At(1, 1));
    MapMgr::RemoveMapObjectEntity(Point(0, 0));
    EXPECT_EQ(Cells()[0], "00 30101");
    game.Step(1.1);
    EXPECT_EQ(Cells(), (Lines{"00 -", "01 -", "10 -", "11 -", "20 20101", "21 -"}));

    // Clearing the island's map leaves its rows alone, and a chapter's map writes none.
    MapMgr::AddMapObjectOnGrid({0, 0}, house);
    MapMgr::ClearMap();
    GlobalVariable::SetGameState(GameState::LevelModel);
    game.snapshot.map.playerDataList[4].entityId = 0;
    game.Build();
    CellRows::UpdateAllMapObject();
    EXPECT_EQ(Cells(), (Lines{"00 30101", "01 -", "10 -", "11 -", "20 20101", "21 -"}));
}

TEST(LocalCache, AFullDiskDoesNotKeepThePlayerFromLeavingTheIsland)
{
    SavedMap game;
    game.Step(0.1);
    engine::Database other(engine::Files::Persistent("7.db"));
    // Locks the database, so that the game cannot write, as on a full disk.
    engine::Database::Transaction writing(other);
    ExpectException("the cells of the island");
    MapMgr::RemoveMapObjectEntity(Point(2, 0));
    MapMgr::ClearMap();
    EXPECT_TRUE(MapMgr::MapGrids().empty());
}

TEST(LocalCache, WritesAllOpenLandEverySixMinutes)
{
    SavedMap game;
    LocalCache::Store().Execute("UPDATE map_object_local_data SET delete_flag = 0, id = 1");
    game.driver->Step(359, 1);
    EXPECT_EQ(Cells(), (Lines{"00 1", "01 1", "10 1", "11 1", "20 1", "21 1"}));
    game.driver->Step(2, 1);
    EXPECT_EQ(Cells(), (Lines{"00 30101", "01 1", "10 1", "11 1", "20 20101", "21 1"}))
        << "locked land or the further cells of a large object were written too";
}

TEST(LocalCache, RestoresTheTimersOfMapObjects)
{
    SavedMap game;
    game.Row<HarvestEventData>(tree).cooldown = 60;
    game.Row<MapObjectData>(tree).liveTime = {100, 200};
    GameProto::Game_data data;
    GameProto::Camp_data& camp = *data.mutable_camp_data();
    camp.mutable_map_size()->set_width(3);
    camp.mutable_map_size()->set_height(1);
    for (uint32_t x = 0; x < 3; x++) {
        GameProto::Grid_data& cell = *camp.add_grid();
        cell.mutable_coord()->set_x(x);
        cell.mutable_entity()->set_id(tree);
    }
    auto times = [&] {
        Lines all;
        MapMgr::LoadDataFromServer(data);
        for (const MapObjectGameData& object : MapMgr::Island().objects.entityList) {
            all.push_back(std::to_string(object.collect_recharge_time) + " " + std::to_string(object.dead_time));
        }
        return all;
    };
    LocalCache::Store().Execute(
        "UPDATE map_object_local_data SET collect_recharge_time = 12.7, dead_time = 34 WHERE id = 20101");
    EXPECT_EQ(times(), (Lines{"0 0", "0 0", "12 34"})) << "the times were not restored for the unchanged cell alone";
    LocalCache::Init(8);
    EXPECT_EQ(times(), (Lines{"60 200", "60 200", "60 200"})) << "the times come from another player's island";
}

TEST(LocalCache, RestoresLootBalls)
{
    SavedMap game;
    MapObjectGameData ball{.id = 72901, .x = 3, .y = 1};
    MapObjectGameData tired{
        .id = tree, .current_HP = 5, .name = "\"Old\" oak", .tap_recharge_time = 9, .sleep_TimeStamp = 1LL << 40};
    tired.sleeper_List = {{monster, 4}};
    ball.object_list = {tired, {.id = house}};
    for (const MapObjectGameData& one : {ball, MapObjectGameData{.id = 72901}}) {
        TrophyBallMgr::AddTrophyBallEntity({}, one);
    }
    FullSave::SaveAllData();
    EXPECT_EQ(TrophyBallRows::LoadCampTrophyBall(), TrophyBallMgr::BaseCampTrophyBallList());
    EXPECT_EQ(TrophyBallRows::ToStoredObject(tired).ToText(),
              R"({"id":20101,"x":0,"y":0,"status":0,"signState":0,"hp":5,"only_id":0,"name":"\"Old\" oak",)"
              R"("actionPoints":0,"remain_amount":0,"left_tap_count":0,"tap_max_mount":0,"tap_recharge_time":9,)"
              R"("left_spawn_count":0,"spawn_max_mount":0,"spawn_recharge_time":0,"dead_time":0,"delete_time":0,)"
              R"("left_collect_count":0,"current_max_collect_mount":0,"collect_recharge_time":0,"shop_id":0,)"
              R"("foundation_progress":0,"sleep_TimeStamp":1099511627776,)"
              R"("sleeper_List":"[{\"id\":50102,\"only_id\":4}]","level_id":0})");

    // Each chapter's loot balls are one row. A row in which a ball has no contents ends the reading.
    std::string stored = TrophyBallRows::ToStoredObject(ball).ToText();
    LocalCache::Store().Run("INSERT INTO trophyball_data VALUES (1, ?), (2, ?), (3, '[]')", "[" + stored + ",[]]",
                            "[" + stored + "]");
    auto chapters = TrophyBallRows::LoadChapterTrophyball();
    EXPECT_EQ(chapters.At(1).size(), 1u);
    EXPECT_EQ(chapters.Size(), 1u);
}
