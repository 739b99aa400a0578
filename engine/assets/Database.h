#pragma once
#include <concepts>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>
#include <vector>

struct sqlite3_stmt;

namespace engine {

struct DatabaseError : std::runtime_error {
    explicit DatabaseError(const std::string& what, bool broken = false) : runtime_error(what), broken(broken) {}
    const bool broken;  // the file is damaged or no database at all
};

// One value of a database: null, a number or a text. Int, Text and the like convert it: the text "12" reads as the
// number 12, null as 0 or "".
class SqlValue {
public:
    SqlValue() = default;
    SqlValue(std::nullptr_t) {}
    template <class T>
        requires(std::integral<T> || std::is_enum_v<T>)
    SqlValue(T value) : value(int64_t(value))
    {
    }
    template <std::floating_point T>
    SqlValue(T value) : value(double(value))
    {
    }
    SqlValue(std::string text) : value(std::move(text)) {}
    SqlValue(std::string_view text) : value(std::string(text)) {}
    SqlValue(const char* text) : value(std::string(text)) {}

    bool IsNull() const { return value.index() == 0; }
    int32_t Int() const { return int32_t(Int64()); }
    int64_t Int64() const;
    float Float() const { return float(Double()); }
    double Double() const;
    std::string Text() const;

private:
    friend class Database;
    std::variant<std::monostate, int64_t, double, std::string> value;
};

// The result of a query. Its columns are known even without rows; the cells of a row are read by column name.
class SqlTable {
public:
    struct Column {
        std::string name;
        std::string type;  // as the table declares it, "" for a computed column
    };

    // A row, and also the iterator over the rows.
    class Row {
    public:
        Row(const SqlTable* table, size_t index) : table(table), index(index) {}
        const SqlValue& operator[](std::string_view column) const;  // throws when there is no such column
        const SqlValue& operator[](size_t column) const { return table->cells[index * table->columns.size() + column]; }

        const Row& operator*() const { return *this; }
        Row& operator++()
        {
            index++;
            return *this;
        }
        bool operator==(const Row& other) const { return index == other.index; }

    private:
        const SqlTable* table;
        size_t index;
    };

    const std::vector<Column>& Columns() const { return columns; }
    bool HasColumn(std::string_view name) const;
    size_t Size() const { return columns.empty() ? 0 : cells.size() / columns.size(); }
    Row operator[](size_t row) const { return {this, row}; }
    Row begin() const { return {this, 0}; }
    Row end() const { return {this, Size()}; }

private:
    friend class Database;
    std::vector<Column> columns;
    std::vector<SqlValue> cells;
};

// A connection to one SQLite file, or with the path ":memory:" to a database without a file. It opens at first use, and
// again at the next use after Close. Every failure throws DatabaseError.
//     Database::Transaction save(db);
//     db.Execute("REPLACE INTO chests (id, name) VALUES (@id, @name)", {{"@id", 3}, {"@name", nullptr}});
//     save.Commit();
class Database {
public:
    using Parameters = std::initializer_list<std::pair<const char*, SqlValue>>;

    // `isAlone`: nothing else opens the file. The connection then locks it only once and shares no memory through it,
    // which a network drive may take away; but now and then a commit waits for the disk.
    explicit Database(std::string path, bool isAlone = false);
    ~Database();
    Database(const Database&) = delete;

    void Open();
    void Close();  // undoes a transaction that is not committed
    bool IsOpen() const { return connection != nullptr; }
    const std::string& Path() const { return path; }

    // The text may hold several statements. Each receives the parameters that it names; those without a value are null.
    void Execute(std::string_view sql, Parameters parameters = {});
    SqlValue Scalar(std::string_view sql, Parameters parameters = {});  // the first cell, null without rows
    SqlTable Query(std::string_view sql, Parameters parameters = {});   // of several queries, the result of the last

    // Runs one statement with values for its parameters, in their order. Fast enough for many rows.
    template <class... Args>
    void Run(std::string_view sql, const Args&... args)
    {
        Statement& statement = PrepareOne(sql);
        int place = 0;
        (Bind(statement, ++place, args), ...);
        RunToEnd(statement, place);
    }

    bool HasTable(std::string_view name);

    // Everything between the making of a Transaction and its Commit is written together or not at all. Transactions
    // nest: an inner one joins the outer one, and only the outermost Commit writes. When a statement fails, or a
    // Transaction is destroyed without Commit, everything is undone at once, and every further statement throws until
    // the outermost Transaction has ended.
    class Transaction {
    public:
        explicit Transaction(Database& database);
        ~Transaction();
        Transaction(const Transaction&) = delete;
        void Commit();

    private:
        void End();

        Database& database;
        int level = 0;  // 1 for the outermost transaction; 0 once the transaction has ended
    };

private:
    struct Statement;

    Statement& Prepare(std::string_view& sql);  // compiles the first statement and removes it from `sql`
    Statement& PrepareOne(std::string_view sql);
    template <class T>
    void Bind(Statement& statement, int place, const T& value)
    {
        if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
            BindInt(statement, place, int64_t(value));
        } else if constexpr (std::is_floating_point_v<T>) {
            BindDouble(statement, place, value);
        } else if constexpr (std::is_same_v<T, std::nullptr_t>) {
            BindNull(statement, place);
        } else {
            BindText(statement, place, value);
        }
    }
    void BindInt(Statement& statement, int place, int64_t value);
    void BindDouble(Statement& statement, int place, double value);
    void BindText(Statement& statement, int place, std::string_view value);
    void BindNull(Statement& statement, int place);
    void RunToEnd(Statement& statement, int valueCount);

    // Runs all statements of a text. For each one calls `visit` once with isRow = false, when its columns are known,
    // and then with isRow = true for every row.
    void RunAll(std::string_view sql, Parameters parameters,
                const std::function<void(sqlite3_stmt*, bool isRow)>& visit);
    // Undoes the open transaction and throws. Without a reason the message is SQLite's own.
    [[noreturn]] void Fail(std::string_view sql, std::string_view reason = {});
    void Undo();

    struct Connection;
    std::string path;
    const bool isAlone;
    std::unique_ptr<Connection> connection;
    int depth = 0;        // number of open transactions, one inside the other
    bool undone = false;  // the open transactions have been undone
};

}  // namespace engine
