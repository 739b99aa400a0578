#include "engine/assets/Settings.h"

#include <filesystem>
#include <map>
#include <variant>

#include "engine/assets/Database.h"
#include "engine/assets/Files.h"
#include "engine/assets/PutAside.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"

namespace engine {
namespace {

using Value = std::variant<std::monostate, int32_t, float, std::string>;  // monostate: the setting was deleted
using Values = std::map<std::string, Value, std::less<>>;

// Makes the file readable for its owner alone, because it may contain the player's password. SQLite gives the files
// that it adds beside it the same permissions.
void KeepPrivate(const std::string& path)
{
    using std::filesystem::perms;
    std::error_code failed;
    if (Files::Append(path, "")) std::filesystem::permissions(path, perms::owner_read | perms::owner_write, failed);
}

constexpr std::string_view makeTable = "CREATE TABLE IF NOT EXISTS settings (key TEXT PRIMARY KEY, value)";

constexpr int64_t lastRow = std::numeric_limits<int32_t>::max();

void ReadRows(Database& database, Values& all, int64_t from = 0, int64_t to = lastRow)
{
    constexpr std::string_view rows =
        "SELECT key, value, typeof(value) AS type FROM settings WHERE rowid BETWEEN @from AND @to";
    for (const auto& row : database.Query(rows, {{"@from", from}, {"@to", to}})) {
        std::string type = row["type"].Text();
        Value& value = all[row["key"].Text()];
        if (type == "integer") value = row["value"].Int();
        if (type == "real") value = row["value"].Float();
        if (type == "text") value = row["value"].Text();
    }
}

Values ReadAll(Database& database)
{
    database.Execute(makeTable);
    Values all;
    ReadRows(database, all);
    return all;
}

// Reads all rows except those on damaged pages. When a range of rows cannot be read, each half of it is tried by
// itself.
Values ReadWhatIsLeft(Database& database)
{
    constexpr int mostDamage = 5000;  // after so many failures the rest of the file is given up
    Values all;
    std::vector<std::pair<int64_t, int64_t>> ranges = {{0, lastRow}};
    for (int damage = 0; !ranges.empty() && damage < mostDamage;) {
        auto [from, to] = ranges.back();
        ranges.pop_back();
        try {
            ReadRows(database, all, from, to);
        } catch (const DatabaseError&) {
            damage++;
            int64_t middle = (from + to) / 2;
            if (from < to) ranges.insert(ranges.end(), {{middle + 1, to}, {from, middle}});
        }
    }
    return all;
}

// Reads the settings from a copy in a temporary folder. SQLite writes even when it only reads, which fails on a full
// disk or in a folder without permission to write. Returns nullopt if the copy cannot be made or read.
std::optional<Values> ReadCopy(const std::string& path, Values (*read)(Database&))
{
    ScratchFolder folder;
    if (!CopyDatabase(path, folder.Path("settings.db"))) return {};
    try {
        Database copy(folder.Path("settings.db"));
        return read(copy);
    } catch (const DatabaseError& error) {
        Log::Error(error.what());
        return {};
    }
}

void Write(Database& database, const Values& changes)
{
    Database::Transaction all(database);
    database.Execute(makeTable);
    for (const auto& [key, value] : changes) {
        constexpr std::string_view replace = "REPLACE INTO settings VALUES (?, ?)";
        if (auto* number = std::get_if<int32_t>(&value)) database.Run(replace, key, *number);
        if (auto* number = std::get_if<float>(&value)) database.Run(replace, key, *number);
        if (auto* text = std::get_if<std::string>(&value)) database.Run(replace, key, *text);
        if (std::holds_alternative<std::monostate>(value)) database.Run("DELETE FROM settings WHERE key = ?", key);
    }
    all.Commit();
}

// All settings are kept here in memory. Only the constructor and Save touch the file, so that several programs can
// share it.
struct State {
    Values values, unsaved;
    std::optional<Database> database;
    bool isReadable = true;

    // The game must start even when the file is damaged or cannot be written.
    State()
    {
        std::string path = Files::Persistent("settings.db");
        try {
            Open(path);
        } catch (const DatabaseError& error) {
            if (error.broken) {
                Mend(path, error.what());
                return;
            }
            Log::Error(Format("The settings can only be read. {0}", error.what()));
            auto read = ReadCopy(path, ReadAll);
            isReadable = read.has_value();
            values = std::move(read).value_or(Values());
        }
    }

    // Writes all settings that can still be read into a new file, which replaces the damaged one. The damaged one stays
    // until the new one is complete, so that a full disk loses nothing more.
    void Mend(const std::string& path, const std::string& why)
    {
        database.reset();
        auto left = ReadCopy(path, ReadWhatIsLeft);
        // If nothing is known of the old settings, the new file would be empty, and the player no longer logged in.
        isReadable = left || (isReadable && !values.empty());
        if (!isReadable) return;
        values.merge(left.value_or(Values()));
        unsaved = values;
        const std::string mended = path + ".mended";
        std::string fault;
        try {
            Database whole(mended);
            Write(whole, values);
        } catch (const DatabaseError& error) {
            fault = error.what();
        }
        // SQLite deletes its write-ahead log when the database closes, unless there was no room to copy it into the
        // file.
        if (fault.empty() && Files::Exists(mended + "-wal")) fault = "There is no room for the new file";
        if (!fault.empty()) {
            for (const char* part : {"", "-wal", "-shm"}) Files::Delete(mended + part);
            return Log::Error(Format("The settings are not mended yet. {0}", fault));
        }
        if (!PutAside(path) || !Files::Move(mended, path)) return;
        unsaved.clear();
        Log::Error(Format("The settings are mended; the damaged ones are kept in {0}.broken. {1}", path, why));
    }

    void Open(const std::string& path)
    {
        KeepPrivate(path);
        database.emplace(path);
        values = ReadAll(*database);
    }
};
PerGame<State> S;

template <class T>
const T* Find(std::string_view key)
{
    auto found = S().values.find(key);
    return found == S().values.end() ? nullptr : std::get_if<T>(&found->second);
}

void Put(std::string_view key, Value value)
{
    S().unsaved[std::string(key)] = value;
    S().values[std::string(key)] = std::move(value);
}

}  // namespace

void Settings::Set(std::string_view key, std::string_view text) { Put(key, std::string(text)); }
void Settings::Set(std::string_view key, int32_t number) { Put(key, number); }
void Settings::Set(std::string_view key, float number) { Put(key, number); }

std::string Settings::GetText(std::string_view key, std::string_view otherwise)
{
    auto* text = Find<std::string>(key);
    return text ? *text : std::string(otherwise);
}

int32_t Settings::GetInt(std::string_view key, int32_t otherwise)
{
    auto* number = Find<int32_t>(key);
    return number ? *number : otherwise;
}

float Settings::GetFloat(std::string_view key, float otherwise)
{
    auto* number = Find<float>(key);
    return number ? *number : otherwise;
}

bool Settings::Has(std::string_view key)
{
    auto found = S().values.find(key);
    return found != S().values.end() && !std::holds_alternative<std::monostate>(found->second);
}

void Settings::Delete(std::string_view key) { Put(key, {}); }

void Settings::DeleteAll()
{
    for (const auto& [key, value] : S().values) Delete(key);
}

bool Settings::Save()
{
    State& s = S();
    if (s.unsaved.empty()) return true;
    const std::string path = Files::Persistent("settings.db");
    try {
        if (!s.database) s.database.emplace(path);
        Write(*s.database, s.unsaved);
        s.unsaved.clear();
    } catch (const DatabaseError& error) {
        s.database.reset();  // an open connection would keep failing
        if (error.broken) s.Mend(path, error.what());
        if (!s.unsaved.empty()) Log::Error(Format("The settings are not saved yet. {0}", error.what()));
    }
    return s.unsaved.empty();
}

bool Settings::IsReadable() { return S().isReadable; }

}  // namespace engine
