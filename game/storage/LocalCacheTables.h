#pragma once
#include <span>
#include <string>
#include <string_view>

namespace engine {
class Database;
}

// The definition of one table of the player's database. Some tables stay empty; other versions of the game use them.
struct LocalTable {
    const char* name;
    const char* columns;
    bool onDemand = false;  // created at its first use, not with the file

    static std::span<const LocalTable> All();
    static const LocalTable* Find(std::string_view name);  // null when there is none

    std::string CreateText() const;  // SQL that creates the table unless it exists
    // Recreates the table if another version of the game has created it with other columns. Its rows keep the columns
    // that both versions have, but are dropped if this version adds a column of texts.
    void BringUpToDate(engine::Database& database) const;
};
