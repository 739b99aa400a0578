// The stand-in game server for play on this machine: server [game port] [web port] [database] [updates] [islands...]
// Clients fetch the archives that lie in the folder of updates. New players begin on the islands in turn;
// "Map_BaseCamp@5" begins at level 5, "Map_BaseCamp@0" with the tutorial; the others know the game.
#include <unistd.h>

#include "engine/assets/Files.h"
#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "game/boot/ResMgr.h"
#include "game/tables/TableDataMgr.h"
#include "server/Conversations.h"
#include "server/FirstIsland.h"

int main(int argc, char** argv)
{
    auto port = [&](int argument, uint16_t otherwise) {
        return argc > argument ? uint16_t(engine::text::ToInt(argv[argument]).value_or(otherwise)) : otherwise;
    };
    engine::Game state;
    ResMgr::Init();
    // Here, for the sockets' thread will only read them.
    TableDataMgr::LoadAllData();
    std::vector<std::string> islands(argv + std::min(argc, 5), argv + argc);
    if (islands.empty()) islands = {"Map_BaseCamp@0"};
    for (const std::string& island : islands) FirstIsland(island.substr(0, island.find('@')));
    std::string database = argc > 3 ? argv[3] : engine::Files::Persistent("server.db");
    std::string updates = argc > 4 ? argv[4] : engine::Files::Persistent("updates");
    engine::Files::MakeFolder(engine::Files::Persistent());
    GameServer server(database, islands);
    Listener play(port(1, 7001), [&] { return conversations::Play(server); });
    auto takeReceipt = [&](std::string_view verification) {
        std::string answer = server.TakeReceipt(verification);
        play.GiveWord();
        return answer;
    };
    Listener web(port(2, 8001), [&] { return conversations::Web(play.Port(), updates, takeReceipt); });
    if (play.Port() < 0 || web.Port() < 0) return EXIT_FAILURE;
    printf("game %d, web %d, players in %s\n", play.Port(), web.Port(), database.c_str());
    fflush(stdout);
    for (;;) pause();
}
