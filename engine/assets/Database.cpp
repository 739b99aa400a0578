#include "engine/assets/Database.h"

#include <fcntl.h>
#include <sqlite3.h>
#include <unistd.h>

#include <chrono>
#include <future>
#include <system_error>
#include <unordered_map>

#include "engine/assets/Files.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

namespace engine {

int64_t SqlValue::Int64() const
{
    if (auto* number = std::get_if<int64_t>(&value)) return *number;
    if (auto* text = std::get_if<std::string>(&value)) {
        if (auto whole = text::ToInt64(*text)) return *whole;
    }
    return Trunc64(Double());
}

double SqlValue::Double() const
{
    if (auto* number = std::get_if<int64_t>(&value)) return double(*number);
    if (auto* number = std::get_if<double>(&value)) return *number;
    if (auto* text = std::get_if<std::string>(&value)) return text::ToDouble(*text).value_or(0);
    return 0;
}

std::string SqlValue::Text() const
{
    if (auto* number = std::get_if<int64_t>(&value)) return std::to_string(*number);
    if (auto* number = std::get_if<double>(&value)) return ToText(*number);
    if (auto* text = std::get_if<std::string>(&value)) return *text;
    return {};
}

const SqlValue& SqlTable::Row::operator[](std::string_view column) const
{
    for (size_t i = 0; i < table->columns.size(); i++) {
        if (table->columns[i].name == column) return (*this)[i];
    }
    throw DatabaseError(Format("The result has no column \"{0}\"", column));
}

bool SqlTable::HasColumn(std::string_view name) const
{
    return std::any_of(columns.begin(), columns.end(), [name](const Column& column) { return column.name == name; });
}

struct Database::Statement {
    explicit Statement(sqlite3_stmt* handle = nullptr) : handle(handle) {}
    Statement(Statement&& other) noexcept : handle(std::exchange(other.handle, nullptr)) {}
    Statement& operator=(Statement&& other) noexcept
    {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Statement() { sqlite3_finalize(handle); }

    sqlite3_stmt* handle;  // null for a text without any statement
};

// Copies the commits from SQLite's write-ahead log into the database file. This waits for the disk and would delay a
// frame, so it runs on its own thread, with its own connection.
static void Checkpoint(const std::string& path)
{
    sqlite3* handle = nullptr;
    sqlite3_open_v2(path.c_str(), &handle, SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX, nullptr);
    // If this fails, the next checkpoint copies the rest.
    sqlite3_exec(handle, "PRAGMA wal_checkpoint", nullptr, nullptr, nullptr);
    sqlite3_close(handle);
}

struct Database::Connection {
    struct Hash {
        using is_transparent = void;
        size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };

    ~Connection()
    {
        if (checkpoint.valid()) checkpoint.wait();
        uncached = Statement();
        statements.clear();
        sqlite3_close(handle);
    }

    // SQLite calls this after each commit. `pages` is the length of the write-ahead log.
    static int Committed(void* self, sqlite3* handle, const char* name, int pages)
    {
        constexpr int manyPages = 1000;
        auto& checkpoint = static_cast<Connection*>(self)->checkpoint;
        bool isUnderWay =
            checkpoint.valid() && checkpoint.wait_for(std::chrono::seconds(0)) != std::future_status::ready;
        if (pages < manyPages || isUnderWay) return SQLITE_OK;
        checkpoint = std::async(std::launch::async, Checkpoint, std::string(sqlite3_db_filename(handle, name)));
        return SQLITE_OK;
    }

    sqlite3* handle = nullptr;
    std::future<void> checkpoint;  // the last one that was started
    std::unordered_map<std::string, Statement, Hash, std::equal_to<>> statements;
    Statement uncached;  // the last prepared one, if more follow in its SQL text; valid until the next Prepare
};

// Adds the system's reason, because SQLite has the same words for a full disk and a broken one.
static std::string LastError(sqlite3* handle)
{
    const std::string error = sqlite3_errmsg(handle);
    const int code = sqlite3_errcode(handle), system = sqlite3_system_errno(handle);
    const bool isAboutFile = code == SQLITE_IOERR || code == SQLITE_CANTOPEN;
    return isAboutFile && system ? Format("{0} ({1})", error, std::generic_category().message(system)) : error;
}

Database::Database(std::string path, bool isAlone) : path(std::move(path)), isAlone(isAlone) {}
Database::~Database() = default;

void Database::Open()
{
    if (connection) return;
    if (path != ":memory:") {
        // The file is made here because SQLite would make one that everybody may read.
        Files::MakeFolderOf(path);
        int created = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
        if (created >= 0) close(created);
    }

    connection = std::make_unique<Connection>();
    if (sqlite3_open_v2(path.c_str(), &connection->handle, SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX, nullptr)) {
        std::string reason = LastError(connection->handle);
        connection.reset();
        throw DatabaseError(Format("Cannot open {0}: {1}", path, reason));
    }
    // How many milliseconds to wait while another connection has locked the file. Locks are short, and the game must
    // not stand still for longer than a frame.
    sqlite3_busy_timeout(connection->handle, 20);
    try {
        // With these settings a commit does not wait for the disk, and a killed game still leaves only whole
        // transactions.
        if (isAlone) Execute("PRAGMA locking_mode = EXCLUSIVE");
        Execute("PRAGMA journal_mode = WAL; PRAGMA synchronous = NORMAL");
        if (!isAlone) sqlite3_wal_hook(connection->handle, Connection::Committed, connection.get());
    } catch (...) {
        connection.reset();
        throw;
    }
}

void Database::Close()
{
    connection.reset();
    undone = depth > 0;
}

Database::Statement& Database::Prepare(std::string_view& sql)
{
    if (undone) throw DatabaseError("Nothing more can be done in a transaction that has been undone");
    Open();
    std::string_view all = sql;
    if (auto known = connection->statements.find(all); known != connection->statements.end()) {
        sql = {};
        return known->second;
    }

    sqlite3_stmt* handle = nullptr;
    const char* rest = nullptr;
    if (sqlite3_prepare_v2(connection->handle, all.data(), int(all.size()), &handle, &rest) != SQLITE_OK) Fail(all);
    sql.remove_prefix(size_t(rest - all.data()));
    while (!sql.empty() && std::strchr("; \t\r\n", sql[0])) sql.remove_prefix(1);
    // The cache has one statement for each text, so it cannot hold the first one of several.
    if (!sql.empty()) return connection->uncached = Statement(handle);

    // SQL that contains values instead of parameters is hardly ever used again, but would fill the cache.
    if (connection->statements.size() >= 200) connection->statements.clear();
    return connection->statements.emplace(all, Statement(handle)).first->second;
}

Database::Statement& Database::PrepareOne(std::string_view sql)
{
    std::string_view rest = sql;
    Statement& statement = Prepare(rest);
    if (!rest.empty() || !statement.handle) Fail(sql, "not exactly one statement");
    return statement;
}

void Database::BindInt(Statement& statement, int place, int64_t value)
{
    sqlite3_bind_int64(statement.handle, place, value);
}
void Database::BindDouble(Statement& statement, int place, double value)
{
    sqlite3_bind_double(statement.handle, place, value);
}
void Database::BindText(Statement& statement, int place, std::string_view value)
{
    // An empty string_view may have no data, which SQLite would take for null. SQLITE_STATIC makes no copy: the text
    // lives until the statement has run.
    const char* data = value.data() ? value.data() : "";
    sqlite3_bind_text64(statement.handle, place, data, value.size(), SQLITE_STATIC, SQLITE_UTF8);
}
void Database::BindNull(Statement& statement, int place) { sqlite3_bind_null(statement.handle, place); }

void Database::RunToEnd(Statement& statement, int valueCount)
{
    if (valueCount != sqlite3_bind_parameter_count(statement.handle)) {
        Fail(sqlite3_sql(statement.handle), "the number of values is not that of the parameters");
    }
    int result = sqlite3_step(statement.handle);
    while (result == SQLITE_ROW) result = sqlite3_step(statement.handle);
    if (result != SQLITE_DONE) Fail(sqlite3_sql(statement.handle));
    sqlite3_reset(statement.handle);
}

void Database::RunAll(std::string_view sql, Parameters parameters,
                      const std::function<void(sqlite3_stmt*, bool isRow)>& visit)
{
    do {
        sqlite3_stmt* handle = Prepare(sql).handle;
        if (!handle) continue;
        sqlite3_clear_bindings(handle);
        for (const auto& [name, value] : parameters) {
            int place = sqlite3_bind_parameter_index(handle, name);
            if (place == 0) continue;
            if (auto* number = std::get_if<int64_t>(&value.value)) {
                sqlite3_bind_int64(handle, place, *number);
            } else if (auto* real = std::get_if<double>(&value.value)) {
                sqlite3_bind_double(handle, place, *real);
            } else if (auto* text = std::get_if<std::string>(&value.value)) {
                sqlite3_bind_text64(handle, place, text->data(), text->size(), SQLITE_STATIC, SQLITE_UTF8);
            }
        }
        // The columns are certain only after the first step, which compiles the statement again if a table was altered.
        int result = sqlite3_step(handle);
        if (visit) visit(handle, false);
        for (; result == SQLITE_ROW; result = sqlite3_step(handle)) {
            if (visit) visit(handle, true);
        }
        if (result != SQLITE_DONE) Fail(sqlite3_sql(handle));
        sqlite3_reset(handle);
    } while (!sql.empty());
}

void Database::Execute(std::string_view sql, Parameters parameters) { RunAll(sql, parameters, nullptr); }

SqlValue Database::Scalar(std::string_view sql, Parameters parameters)
{
    SqlTable table = Query(sql, parameters);
    return table.cells.empty() ? SqlValue() : std::move(table.cells[0]);
}

SqlTable Database::Query(std::string_view sql, Parameters parameters)
{
    SqlTable table;
    RunAll(sql, parameters, [&table](sqlite3_stmt* handle, bool isRow) {
        int count = sqlite3_column_count(handle);
        if (!isRow) {
            if (count == 0) return;
            table = {};
            for (int i = 0; i < count; i++) {
                const char* type = sqlite3_column_decltype(handle, i);
                table.columns.push_back({sqlite3_column_name(handle, i), type ? type : ""});
            }
            return;
        }
        for (int i = 0; i < count; i++) {
            SqlValue& cell = table.cells.emplace_back();
            switch (sqlite3_column_type(handle, i)) {
                case SQLITE_NULL:
                    break;
                case SQLITE_INTEGER:
                    cell.value = int64_t(sqlite3_column_int64(handle, i));
                    break;
                case SQLITE_FLOAT:
                    cell.value = sqlite3_column_double(handle, i);
                    break;
                default: {
                    auto* bytes = static_cast<const char*>(sqlite3_column_blob(handle, i));
                    cell.value = std::string(bytes ? bytes : "", size_t(sqlite3_column_bytes(handle, i)));
                }
            }
        }
    });
    return table;
}

bool Database::HasTable(std::string_view name)
{
    auto count = Scalar("SELECT count(*) FROM sqlite_master WHERE type = 'table' AND name = @name", {{"@name", name}});
    return count.Int() == 1;
}

void Database::Fail(std::string_view sql, std::string_view reason)
{
    int code = sqlite3_errcode(connection->handle);
    std::string message = Format("{0}: {1}, in: {2}", path, reason.empty() ? LastError(connection->handle) : reason,
                                 text::Substring(sql, 0, 200));
    // A statement that has failed takes no new values until it is reset.
    for (auto* each = sqlite3_next_stmt(connection->handle, nullptr); each;
         each = sqlite3_next_stmt(connection->handle, each)) {
        sqlite3_reset(each);
    }
    Undo();
    // When a network drive has been away, a connection from before may fail for ever. But a database in memory ends
    // with its connection.
    if (path != ":memory:" && (code == SQLITE_IOERR || code == SQLITE_PROTOCOL)) connection.reset();
    throw DatabaseError(message, code == SQLITE_NOTADB || code == SQLITE_CORRUPT);
}

void Database::Undo()
{
    undone = depth > 0;
    bool inTransaction = connection && !sqlite3_get_autocommit(connection->handle);
    if (inTransaction) sqlite3_exec(connection->handle, "ROLLBACK", nullptr, nullptr, nullptr);
}

Database::Transaction::Transaction(Database& database) : database(database)
{
    if (database.depth == 0) database.Execute("BEGIN IMMEDIATE");
    level = ++database.depth;
}

Database::Transaction::~Transaction()
{
    if (level > 0) {
        if (!database.undone) database.Undo();
        End();
    }
}

void Database::Transaction::Commit()
{
    if (level == 0) return;
    if (database.undone) throw DatabaseError("The transaction has been undone by an earlier error");
    if (level != database.depth) throw DatabaseError("An inner transaction is still open");
    if (level == 1) database.Execute("COMMIT");
    End();
}

void Database::Transaction::End()
{
    level = 0;
    if (--database.depth == 0) database.undone = false;
}

}  // namespace engine
