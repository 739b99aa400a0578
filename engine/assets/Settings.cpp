#include "engine/assets/Settings.h"

#include <filesystem>

#include "engine/assets/Database.h"
#include "engine/assets/Files.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

// The player's password may stand there. What the database puts beside its file is as private as that.
void KeepPrivate(const std::string& path)
{
    using std::filesystem::perms;
    std::error_code failed;
    if (Files::Append(path, "")) std::filesystem::permissions(path, perms::owner_read | perms::owner_write, failed);
}

// One transaction is always open: Save ends it and begins the next.
struct State {
    std::optional<Database> database;
    std::optional<Database::Transaction> unsaved;

    // The game must start whatever has become of the file.
    State()
    {
        std::string path = Files::Persistent("settings.db");
        try {
            Begin(path);
        } catch (const DatabaseError& error) {
            unsaved.reset();
            database.reset();
            if (error.broken && Files::Move(path, path + ".broken")) {
                Log::Error(
                    Format("The settings begin anew; the old ones are kept in {0}.broken. {1}", path, error.what()));
                Begin(path);
            } else {
                Log::Error(Format("The settings of this run will not be kept. {0}", error.what()));
                Begin(":memory:");
            }
        }
    }

    void Begin(const std::string& path)
    {
        if (path != ":memory:") KeepPrivate(path);
        database.emplace(path);
        unsaved.emplace(*database);
        database->Execute("CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value)");
    }

    // After a failure, such as a full disk, what was not saved is lost and the next change begins afresh.
    template <class F>
    void Change(F change)
    {
        try {
            change();
        } catch (const DatabaseError&) {
            unsaved.reset();
            unsaved.emplace(*database);
            throw;
        }
    }
};
PerGame<State> S;

template <class T>
void Put(std::string_view key, T value)
{
    S().Change([&] { S().database->Run("REPLACE INTO settings VALUES (?, ?)", key, value); });
}

SqlValue Get(std::string_view key, std::string_view type)
{
    return S().database->Scalar("SELECT value FROM settings WHERE key = @key AND typeof(value) = @type",
                                {{"@key", key}, {"@type", type}});
}

}  // namespace

void Settings::Set(std::string_view key, std::string_view text) { Put(key, text); }
void Settings::Set(std::string_view key, int32_t number) { Put(key, number); }
void Settings::Set(std::string_view key, float number) { Put(key, number); }

std::string Settings::GetText(std::string_view key, std::string_view otherwise)
{
    SqlValue found = Get(key, "text");
    return found.IsNull() ? std::string(otherwise) : found.Text();
}

int32_t Settings::GetInt(std::string_view key, int32_t otherwise)
{
    SqlValue found = Get(key, "integer");
    return found.IsNull() ? otherwise : found.Int();
}

float Settings::GetFloat(std::string_view key, float otherwise)
{
    SqlValue found = Get(key, "real");
    return found.IsNull() ? otherwise : found.Float();
}

bool Settings::Has(std::string_view key)
{
    return !S().database->Scalar("SELECT 1 FROM settings WHERE key = @key", {{"@key", key}}).IsNull();
}

void Settings::Delete(std::string_view key)
{
    S().Change([&] { S().database->Run("DELETE FROM settings WHERE key = ?", key); });
}

void Settings::DeleteAll()
{
    S().Change([] { S().database->Run("DELETE FROM settings"); });
}

void Settings::Save()
{
    S().Change([] {
        S().unsaved->Commit();
        S().unsaved.emplace(*S().database);
    });
}

}  // namespace engine
