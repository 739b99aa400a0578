#pragma once
#include "engine/assets/Database.h"
#include "game/storage/CellRows.h"
#include "game/storage/IslandSaves.h"
#include "game/storage/TrophyBallRows.h"

// What the player's features remember from one start to the next: a database for each player, written as a whole when
// the game is put away. Whoever kills it in the middle of that finds the last whole save.
class LocalCache : public CellRows, public IslandSaves, public TrophyBallRows {
public:
    static void Init(int32_t uid);  // at every login, for whoever logs in
    static void CloseDBConnection();

    // Nothing before the login and while the island is built. A failing step undoes all of it and throws.
    static void SaveAllData();
    static void SaveUserData();

    // All rows. Some tables are made when they are first asked for; without a store there are no columns either.
    static engine::SqlTable LoadTable(const std::string& tableName);
    static bool CheckHasTable(std::string_view tableName);  // tells the player when there is no store

    static bool HasStore();
    static engine::Database& Store();  // for save steps; throws when there is none
};
