#include <sqlite3.h>

#include "bench/Compare.h"
#include "engine/assets/Files.h"
#include "engine/core/Format.h"
#include "engine/desktop/Driver.h"
#include "engine/GameLoop.h"
#include "engine/scene/Scene.h"
#include "game/boot/FullSave.h"
#include "game/boot/GameSetup.h"
#include "game/core/GlobalVariable.h"
#include "game/features/chapters/ChapterModel.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapMgr.h"
#include "game/storage/LocalCache.h"
#include "game/tables/ChapterRows.h"

using namespace engine;

namespace {

// The bare work: writes the tables, rows and indices of a save again, with SQLite alone.
class BareCopy {
public:
    explicit BareCopy(const std::string& path)
    {
        sqlite3_open(path.c_str(), &database);
        Execute("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
        for (auto made : LocalCache::Store().Query("SELECT name, type, sql FROM sqlite_master WHERE sql NOT NULL")) {
            Execute(made["sql"].Text());
            if (made["type"].Text() != "table") continue;
            std::string name = made["name"].Text();
            SqlTable rows = LocalCache::LoadTable(name);
            if (rows.Size() > 0) tables.push_back(Prepare(name, std::move(rows)));
        }
    }
    ~BareCopy()
    {
        for (Rows& table : tables) sqlite3_finalize(table.insert);
        sqlite3_close(database);
    }

    void Write()
    {
        Execute("BEGIN IMMEDIATE");
        for (Rows& table : tables) {
            Execute(table.clear);
            for (auto row : table.rows) {
                for (size_t i = 0; i < table.isText.size(); i++)
                    Bind(table.insert, int(i) + 1, row[i], table.isText[i]);
                sqlite3_step(table.insert);
                sqlite3_reset(table.insert);
            }
        }
        Execute("COMMIT");
    }

private:
    struct Rows {
        std::string clear;
        SqlTable rows;
        std::vector<bool> isText;
        sqlite3_stmt* insert = nullptr;
    };

    void Execute(const std::string& sql) { sqlite3_exec(database, sql.c_str(), nullptr, nullptr, nullptr); }

    Rows Prepare(const std::string& name, SqlTable rows)
    {
        Rows table{"DELETE FROM " + name, std::move(rows), {}};
        std::string places;
        for (const SqlTable::Column& column : table.rows.Columns()) {
            table.isText.push_back(column.type == "TEXT");
            places += places.empty() ? "?" : ", ?";
        }
        std::string sql = Format("INSERT INTO {0} VALUES ({1})", name, places);
        sqlite3_prepare_v2(database, sql.c_str(), -1, &table.insert, nullptr);
        return table;
    }

    static void Bind(sqlite3_stmt* insert, int place, const SqlValue& value, bool isText)
    {
        if (!isText) return void(sqlite3_bind_int64(insert, place, value.Int64()));
        std::string text = value.Text();
        sqlite3_bind_text(insert, place, text.data(), int(text.size()), SQLITE_TRANSIENT);
    }

    sqlite3* database = nullptr;
    std::vector<Rows> tables;
};

void Measure()
{
    GameSetup::Prepare();
    GameLoop loop;
    Driver driver(loop);
    ScratchFolder folder;
    Files::SetFolders({folder.Path(), "", ""});
    Scene::Load("Main");
    driver.Step(0.1);
    LocalCache::Init(7);
    MapMgr::LoadGameDataFromLocalCache();
    MapMgr::OpenBaseCamp();
    while (MapMgr::IsMapInitialzeLoading()) driver.Step(1 / 30.0);
    // Put an object on every cell of land.
    for (MapGrid* cell : MapMgr::MapGrids()) {
        if (!cell->Vegetation()) continue;
        if (cell->Status() != MapGridState::UnlockAndCured) cell->SetStatus(MapGridState::UnlockAndCured);
        if (!cell->entity) MapMgr::AddMapObjectOnGrid(cell->point, 20101);
    }
    FullSave::SaveAllData();
    BareCopy bare(folder.Path("bare.db"));
    bench::Compare("a full save", 1.3, FullSave::SaveAllData, [&] { bare.Write(); });

    for (int32_t ball = 0; ball < 150; ball++) TrophyBallMgr::BringHome(std::vector{20101, 20102, 20103});
    ChapterModel::LoadGameDataFromLocalCache();
    GlobalVariable::SetGameState(GameState::LevelModel);
    // Begin all chapters and leave them unfinished. The last one stays in play.
    for (const LevelData* chapter : ChapterModel::CurPassChapterList()) {
        MapMgr::SetCurrentChapterIndex(chapter->id);
        MapMgr::LoadMapInitialzeData(ChapterModel::CurrentChapterInfo()->Map());
        while (MapMgr::IsMapInitialzeLoading()) driver.Step(1 / 30.0);
        ChapterModel::SetChapterStatus(ChapterState::ChapterRun);
        ChapterModel::SaveChapterData(false);
    }
    bench::Within("a full save in a chapter", 5, FullSave::SaveAllData);
}

const bench::Rows rows(Measure);

}  // namespace
