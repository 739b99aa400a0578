#include <sqlite3.h>
#include <zip.h>

#include <nlohmann/json.hpp>

#include "bench/Compare.h"
#include "engine/assets/Archive.h"
#include "engine/assets/Database.h"
#include "engine/assets/Files.h"
#include "engine/assets/Json.h"

using namespace engine;

namespace {

struct Cell {
    int32_t x = 0, y = 0, terrain = 0, plants = 0, hue = 0, entity = 0, death = 0, seal = 0;
};
RECORD(Cell, x, y, terrain, plants, hue, entity, death, seal)

std::vector<Cell> Island()
{
    std::vector<Cell> cells;
    for (int i = 0; i < 35 * 35; i++) cells.push_back({i / 35, i % 35, 1001, 20, i % 3, 300'000 + i, i % 5, 0});
    return cells;
}

void Records()
{
    std::string text = ToJson(Island());
    bench::Compare(
        "a map file to records", 1.5, [&] { bench::Use(FromJson<std::vector<Cell>>(text)); },
        [&] { bench::Use(nlohmann::json::parse(text)); });
}

void Rows()
{
    auto cells = Island();
    ScratchFolder folder;
    const char* create =
        "CREATE TABLE cells (x INTEGER, y INTEGER, terrain INTEGER, plants INTEGER, hue INTEGER, entity INTEGER, death "
        "INTEGER, seal INTEGER)";
    const char* insert = "INSERT INTO cells VALUES (?, ?, ?, ?, ?, ?, ?, ?)";
    Database database(folder.Path("ours.db"));
    database.Execute(create);

    sqlite3* bare = nullptr;
    sqlite3_open(folder.Path("bare.db").c_str(), &bare);
    auto execute = [&](const char* sql) { sqlite3_exec(bare, sql, nullptr, nullptr, nullptr); };
    execute("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
    execute(create);
    sqlite3_stmt* statement = nullptr;
    sqlite3_prepare_v2(bare, insert, -1, &statement, nullptr);

    bench::Compare(
        "1,225 rows in a transaction", 1.2,
        [&] {
            Database::Transaction save(database);
            database.Execute("DELETE FROM cells");
            for (const Cell& c : cells) {
                database.Run(insert, c.x, c.y, c.terrain, c.plants, c.hue, c.entity, c.death, c.seal);
            }
            save.Commit();
        },
        [&] {
            execute("BEGIN IMMEDIATE; DELETE FROM cells");
            for (const Cell& c : cells) {
                int place = 0;
                for (int value : {c.x, c.y, c.terrain, c.plants, c.hue, c.entity, c.death, c.seal}) {
                    sqlite3_bind_int(statement, ++place, value);
                }
                sqlite3_step(statement);
                sqlite3_reset(statement);
            }
            execute("COMMIT");
        });
    sqlite3_finalize(statement);
    sqlite3_close(bare);
}

void Entries()
{
    ScratchFolder folder;
    std::string path = folder.Path("maps.zip");
    Archive::Create(path, {{"maps/island.json", ToJson(Island())}});
    auto archive = Archive::Open(path);
    zip_t* bare = zip_open(path.c_str(), ZIP_RDONLY, nullptr);
    bench::Compare(
        "an archive's entry", 1.1, [&] { bench::Use(archive->Read("maps/island")); },
        [&] {
            zip_stat_t about;
            zip_stat(bare, "maps/island.json", 0, &about);
            std::string bytes(about.size, 0);
            zip_file_t* file = zip_fopen(bare, "maps/island.json", 0);
            zip_fread(file, bytes.data(), bytes.size());
            zip_fclose(file);
            bench::Use(bytes);
        });
    zip_discard(bare);
}

const bench::Rows records(Records);
const bench::Rows rows(Rows);
const bench::Rows entries(Entries);

}  // namespace
