#include "engine/assets/Database.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

#include "engine/assets/Files.h"
#include "engine/assets/PutAside.h"
#include "engine/assets/Settings.h"
#include "engine/core/Game.h"

using engine::Database;
using engine::DatabaseError;
using engine::Settings;

namespace {

struct Store {
    engine::ScratchFolder folder;
    Database db{folder.Path("1001.db")};

    Store() { db.Execute("CREATE TABLE eggs (id INTEGER PRIMARY KEY, name TEXT, warmth REAL)"); }
    void Add(int id) { db.Run("INSERT INTO eggs (id) VALUES (?)", id); }
    // The ids of all committed rows. Another connection reads them, because it does not see an open transaction.
    std::string Written()
    {
        std::string ids;
        Database other(db.Path());
        for (const auto& row : other.Query("SELECT id FROM eggs ORDER BY id")) ids += row["id"].Text();
        return ids;
    }
};

// The error of a statement while no file can grow.
std::string ErrorWithoutFiles(Database& database, const char* sql)
{
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    auto old = std::signal(SIGXFSZ, SIG_IGN);
    rlimit full{0, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    std::string error;
    try {
        database.Execute(sql);
    } catch (const DatabaseError& thrown) {
        error = thrown.what();
    }
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, old);
    return error;
}

}  // namespace

TEST(Database, FailingInnerStatementUndoesAllAndTheNextWriteCommits)
{
    Store store;
    {
        Database::Transaction save(store.db);
        store.Add(1);
        {
            Database::Transaction cells(store.db);
            store.Add(2);
            EXPECT_THROW(store.Add(2), DatabaseError);
        }
        // The failure has undone what the save wrote so far, so the rest must not be written either.
        EXPECT_THROW(store.Add(3), DatabaseError);
        EXPECT_THROW(save.Commit(), DatabaseError);
    }
    store.Add(4);
    EXPECT_EQ(store.Written(), "4");
}

TEST(Database, OnlyTheOutermostCommitWrites)
{
    Store store;
    {
        Database::Transaction save(store.db);
        store.Add(1);
        Database::Transaction cells(store.db);
        store.Add(2);
        cells.Commit();
        EXPECT_EQ(store.Written(), "");
        save.Commit();
    }
    EXPECT_EQ(store.Written(), "12");
    {
        Database::Transaction left(store.db);
        store.Add(3);
    }
    EXPECT_EQ(store.Written(), "12");
}

TEST(Database, ColumnsAreKnownWithoutRows)
{
    Store store;
    auto table = store.db.Query("select * from eggs");
    EXPECT_EQ(table.Size(), 0u);
    ASSERT_EQ(table.Columns().size(), 3u);
    EXPECT_EQ(table.Columns()[2].name, "warmth");
    EXPECT_EQ(table.Columns()[2].type, "REAL");
    EXPECT_TRUE(table.HasColumn("name"));
    EXPECT_FALSE(table.HasColumn("colour"));
}

TEST(Database, ParametersHaveNamesAndValuesAreConverted)
{
    Store store;
    store.db.Execute(
        "INSERT INTO eggs VALUES (@id, @name, @warmth); INSERT INTO eggs (id, name) VALUES (@id + 1, @unset);",
        {{"@id", 5}, {"@name", "12"}, {"@warmth", 2.5f}});
    auto table = store.db.Query("SELECT * FROM eggs");
    ASSERT_EQ(table.Size(), 2u);
    EXPECT_EQ(table[0]["name"].Int(), 12);
    EXPECT_EQ(table[0]["id"].Text(), "5");
    EXPECT_EQ(table[0]["warmth"].Int(), 2);
    EXPECT_EQ(table[0]["warmth"].Text(), "2.5");
    EXPECT_TRUE(table[1]["name"].IsNull());
    EXPECT_EQ(table[1]["name"].Text(), "");
    EXPECT_THROW(table[0]["colour"], DatabaseError);
    EXPECT_EQ(store.db.Scalar("SELECT count(*) FROM eggs WHERE id = @id", {{"@id", 6}}).Int(), 1);
    EXPECT_TRUE(store.db.Scalar("SELECT id FROM eggs WHERE id = 99").IsNull());
}

TEST(Database, AClosedConnectionOpensAgainOnUse)
{
    Store store;
    store.Add(1);
    store.db.Close();
    store.Add(2);
    EXPECT_TRUE(store.db.IsOpen());
    EXPECT_EQ(store.Written(), "12");
}

TEST(Database, ErrorsAboutItsFileHaveTheSystemsReason)
{
    engine::ScratchFolder folder;
    Database database(folder.Path("players.db"));
    const std::string error = ErrorWithoutFiles(database, "CREATE TABLE players (id INTEGER)");
    EXPECT_NE(error.find("(File too large)"), std::string::npos) << error;
}

TEST(Database, InMemoryKeepsItsContentWhenALargeSortFails)
{
    Database database(":memory:");
    database.Execute("CREATE TABLE maps (map BLOB); INSERT INTO maps VALUES (1), (2), (3), (4)");
    const char* sort = "SELECT randomblob(3000000) AS noise FROM maps ORDER BY noise";
    EXPECT_NE(ErrorWithoutFiles(database, sort), "");
    EXPECT_TRUE(database.HasTable("maps"));
}

// A network drive that comes back may refuse the files that were open before.
TEST(Database, OpensAgainAfterItsFilesHaveFailed)
{
    Store store;
    store.Add(1);
    for (const auto& open : std::filesystem::directory_iterator("/proc/self/fd")) {
        std::error_code closed;
        if (std::filesystem::read_symlink(open, closed) != store.db.Path() + "-wal") continue;
        int folder = ::open("/", O_RDONLY | O_CLOEXEC);
        dup2(folder, std::stoi(open.path().filename()));
        close(folder);
    }
    EXPECT_THROW(store.Add(2), DatabaseError);
    store.Add(3);
    EXPECT_EQ(store.Written(), "13");
}

TEST(Database, IsOnlyPutAsideWhenDamaged)
{
    Store store;
    store.Add(1);
    EXPECT_FALSE(engine::PutAsideIfDamaged(store.db.Path()));
    EXPECT_EQ(store.Written(), "1");
    store.db.Close();
    engine::Files::WriteAt(store.db.Path(), 4096, std::string(4096, 'x'));
    EXPECT_TRUE(engine::PutAsideIfDamaged(store.db.Path()));
    EXPECT_TRUE(engine::Files::Exists(store.db.Path() + ".broken"));
}

// SQLite writes new rows into a log file first. They must reach the database file while it is open, otherwise the log
// would grow for as long as the game runs.
TEST(Database, WhatIsWrittenReachesTheFileWhileItIsOpen)
{
    Store store;
    std::string page(4000, 'e');
    int written = 0;
    while (engine::Files::Size(store.db.Path()) < 4'000'000 && written < 100'000) {
        store.db.Run("INSERT INTO eggs (name) VALUES (?)", page);
        written++;
    }
    EXPECT_LT(written, 100'000);
    store.db.Close();
    EXPECT_FALSE(engine::Files::Exists(store.db.Path() + "-wal"));
    EXPECT_EQ(store.db.Scalar("SELECT count(*) FROM eggs").Int(), written);
}

TEST(Database, ATableMadeAnewShowsItsNewColumns)
{
    Store store;
    EXPECT_EQ(store.db.Query("select * from eggs").Columns().size(), 3u);
    store.db.Execute("DROP TABLE eggs; CREATE TABLE eggs (id INTEGER, a, b, c)");
    EXPECT_EQ(store.db.Query("select * from eggs").Columns().size(), 4u);
}

TEST(Settings, OnlySavedValuesOutlastTheGame)
{
    engine::ScratchFolder folder;
    auto begin = [&] { engine::Files::SetFolders({.persistent = folder.Path()}); };
    {
        engine::Game game;
        begin();
        Settings::Set("uid", 7);
        Settings::Set("hours", 0.1f);
        Settings::Set("name", "龙");
        Settings::Set("gone", 1);
        Settings::Delete("gone");
        Settings::Save();
        Settings::Set("uid", 8);
        EXPECT_EQ(Settings::GetInt("uid"), 8);
    }
    struct stat about{};
    stat(folder.Path("settings.db").c_str(), &about);
    EXPECT_EQ(about.st_mode & 0777, 0600u);

    engine::Game game;
    begin();
    EXPECT_EQ(Settings::GetInt("uid"), 7);
    EXPECT_EQ(Settings::GetFloat("hours"), 0.1f);
    EXPECT_EQ(Settings::GetText("name"), "龙");
    EXPECT_FALSE(Settings::Has("gone"));
    EXPECT_EQ(Settings::GetText("uid", "text expected"), "text expected");
    EXPECT_EQ(Settings::GetInt("hours", -1), -1);
}

TEST(Settings, AreReadWhileTheFileCannotBeWrittenAndSavedLater)
{
    engine::ScratchFolder folder;
    // SQLite needs a file with this name. A folder in its place keeps the settings from being written.
    std::string blocked = folder.Path("settings.db-shm");
    auto begin = [&] { engine::Files::SetFolders({.persistent = folder.Path()}); };
    {
        engine::Game game;
        begin();
        Settings::Set("uid", 7);
        Settings::Save();
    }
    {
        engine::Game game;
        begin();
        engine::Files::MakeFolder(blocked);
        EXPECT_EQ(Settings::GetInt("uid"), 7);
        EXPECT_TRUE(Settings::IsReadable());
        Settings::Set("uid", 8);
        Settings::Save();
        EXPECT_EQ(Settings::GetInt("uid"), 8);
        engine::Files::Delete(blocked);
        Settings::Save();
    }
    engine::Game game;
    begin();
    EXPECT_EQ(Settings::GetInt("uid"), 8);
}

TEST(Settings, DamagedOnesAreNotLostOnAFullDisk)
{
    engine::ScratchFolder folder;
    const std::string path = folder.Path("settings.db");
    auto begin = [&] { engine::Files::SetFolders({.persistent = folder.Path()}); };
    {
        engine::Game game;
        begin();
        Settings::Set("uid", 7);
        for (int i = 0; i < 1500; i++) Settings::Set(std::to_string(i), std::string(4000, 'x'));
        Settings::Save();
    }
    engine::Files::WriteAt(path, engine::Files::Size(path) / 2, std::string(4096, '!'));

    // Simulates a full disk: no file can grow beyond the size of the damaged one. A new settings file needs a little
    // more than that while it is written.
    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    rlimit full{rlim_t(engine::Files::Size(path)), before.rlim_max};
    auto old = std::signal(SIGXFSZ, SIG_IGN);
    // With even less room, the settings cannot be copied to read them.
    rlimit fuller{full.rlim_cur / 2, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &fuller);
    {
        engine::Game game;
        begin();
        EXPECT_FALSE(Settings::IsReadable());
    }
    setrlimit(RLIMIT_FSIZE, &full);
    {
        engine::Game game;
        begin();
        EXPECT_EQ(Settings::GetInt("uid"), 7);
        Settings::Set("hours", 8);
        EXPECT_FALSE(Settings::Save());
    }
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, old);
    {
        engine::Game game;
        begin();
        EXPECT_EQ(Settings::GetInt("uid"), 7);
        EXPECT_TRUE(engine::Files::Exists(path + ".broken"));
    }
    engine::Game game;
    begin();
    EXPECT_EQ(Settings::GetInt("uid"), 7);
}

TEST(Settings, ADamagedFileIsRenamedAndALockedOneIsWrittenLater)
{
    engine::ScratchFolder folder;
    engine::Files::Write(folder.Path("settings.db"), std::string(5000, 'x'));
    {
        engine::Game game;
        engine::Files::SetFolders({.persistent = folder.Path()});
        Settings::Set("uid", 7);
        Settings::Save();
        EXPECT_EQ(engine::Files::Size(folder.Path("settings.db.broken")), 5000);
    }
    Database other(folder.Path("settings.db"));
    Database::Transaction busy(other);
    engine::Game game;
    engine::Files::SetFolders({.persistent = folder.Path()});
    EXPECT_EQ(Settings::GetInt("uid"), 7);
    Settings::Set("hours", 8);
    Settings::Save();
    busy.Commit();
    Settings::Save();
    EXPECT_EQ(other.Scalar("SELECT value FROM settings WHERE key = 'hours'").Int(), 8);
}
