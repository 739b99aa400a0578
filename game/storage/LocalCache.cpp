#include "game/storage/LocalCache.h"

#include "engine/assets/Files.h"
#include "engine/assets/PutAside.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "game/storage/LocalCacheTables.h"

using engine::Database;
using engine::DatabaseError;

namespace {

struct State {
    std::optional<Database> dbConnection;
};
engine::PerGame<State> S;

// Creates missing tables and updates outdated ones. This runs at every opening, because the file may be from an older
// version of the game, or its creation may have been interrupted.
void InitializeDatabase(Database& database)
{
    Database::Transaction all(database);
    for (const LocalTable& table : LocalTable::All()) {
        table.BringUpToDate(database);
        if (!table.onDemand) database.Execute(table.CreateText());
    }
    all.Commit();
}

void Open(Database& database)
{
    if (database.IsOpen()) return;
    try {
        std::string health = database.Scalar("PRAGMA quick_check(1)").Text();
        if (health != "ok") throw DatabaseError(health, true);
        InitializeDatabase(database);
    } catch (...) {
        database.Close();
        throw;
    }
}

}  // namespace

static std::string PathOf(int32_t uid) { return engine::Files::Persistent(engine::Format("{0}.db", uid)); }

void LocalCache::Init(int32_t uid)
{
    std::string path = PathOf(uid);
    std::optional<Database>& database = S().dbConnection;
    database.emplace(path);
    try {
        Open(*database);
    } catch (const DatabaseError& error) {
        engine::Log::Error(error.what());
        // The next access creates a new file in place of a damaged one. With a full disk, or without its drive, the
        // player can play on, because the server has all data that the game needs.
        if (!error.broken || !engine::PutAsideIfDamaged(path)) database.emplace(":memory:");
    }
}

void LocalCache::PutAside(int32_t uid)
{
    CloseDBConnection();
    if (engine::Files::Exists(PathOf(uid))) engine::PutAside(PathOf(uid));
}

void LocalCache::CloseDBConnection() { S().dbConnection.reset(); }

bool LocalCache::HasStore() { return S().dbConnection.has_value(); }

Database& LocalCache::Store()
{
    std::optional<Database>& database = S().dbConnection;
    if (!database) throw DatabaseError("The player's database is only open after the login");
    Open(*database);
    return *database;
}

engine::SqlTable LocalCache::LoadTable(const std::string& tableName)
{
    if (!HasStore()) return {};
    Database& store = Store();
    const LocalTable* table = LocalTable::Find(tableName);
    if (table && table->onDemand) store.Execute(table->CreateText());
    return store.Query("SELECT * FROM " + tableName);
}

bool LocalCache::CheckHasTable(std::string_view tableName) { return HasStore() && Store().HasTable(tableName); }
