#pragma once
#include "engine/assets/Database.h"

// What the player's features remember from one start to the next: a database for each player, written as a whole when
// the game is put away. Whoever kills it in the middle of that finds the last whole save.
class LocalCache {
public:
    static void Init(int32_t uid);  // at every login, for whoever logs in
    static void CloseDBConnection();

    // All rows. Some tables are made when they are first asked for; without a store there are no columns either.
    static engine::SqlTable LoadTable(const std::string& tableName);
    static bool CheckHasTable(std::string_view tableName);

    static bool HasStore();
    static engine::Database& Store();  // for save steps; throws when there is none
};
