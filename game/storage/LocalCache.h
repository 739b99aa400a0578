#pragma once
#include "engine/assets/Database.h"

// The database in which features keep their data from one start to the next. Each player has one. A full save, such as
// the one when the game goes to the background, is a single transaction: if the program is killed meanwhile, the save
// before remains.
class LocalCache {
public:
    static void Init(int32_t uid);      // opens the player's database, at every login
    static void PutAside(int32_t uid);  // so that the player begins with an empty one
    static void CloseDBConnection();

    // All rows of the table, which is created first if it is one of those made on demand. Before the login the result
    // has neither rows nor columns.
    static engine::SqlTable LoadTable(const std::string& tableName);
    static bool CheckHasTable(std::string_view tableName);

    static bool HasStore();
    static engine::Database& Store();  // for save steps; throws before the login
};
