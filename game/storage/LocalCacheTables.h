#pragma once
#include <span>
#include <string>
#include <string_view>

namespace engine {
class Database;
}

// One table of the player's database, as it is made. Some stay empty: the file has them for other versions of the game.
struct LocalTable {
    const char* name;
    const char* columns;
    bool onDemand = false;  // only made when somebody asks for it

    static std::span<const LocalTable> All();
    static const LocalTable* Find(std::string_view name);  // null when there is none

    std::string CreateText() const;  // for a table that may be there already
    // One that another version has made keeps the columns that both have.
    void BringUpToDate(engine::Database& database) const;
};
