#pragma once
#include "engine/core/Event.h"

namespace GameProto {
class Login_data;
}

enum class LoadModeEnum { Cache, Server };

// Fetches the player's saved game after the login, and hands each part of it to its model.
class LoadGameDataMgr {
public:
    static void InitFromGameServer();
    // In place of InitFromGameServer: loads the game as the last full save has left it on this device. The island is a
    // new one, unless an earlier version of the game has saved it. The player's database has to be open. Only for
    // looking at a game: the server applies every change on this island to the player's real one.
    static void InitFromLocalCache();
    static LoadModeEnum LoadMode();  // where the game was loaded from last

    // Call it after a short break in the connection, when the player continues on the island as it is. Asks the server
    // only for what may have changed meanwhile.
    static void RefreshAfterReconnect();

    // Asks for what the server counts by the day: check-ins, free raids, and what the player may still find for free.
    // Also asks for activities and events, which begin with a new day.
    static void RefreshOnNewDay();

    // Takes over what may change with every login: free raids, the shield, raids on the island, and trophies.
    static void LoadServerEveryUpdateGameData(const GameProto::Login_data& data);

    static bool DataLoadOver();  // whether the game has been loaded since the last connection began
    static void SetDataLoadOver(bool over);
    static inline engine::GameEvent<> Event_LoadGameDataOver;
};
