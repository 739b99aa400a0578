// The stand-in game server for play on this machine: server [game port] [web port] [database] [updates] [islands...]
// Clients fetch the archives that lie in the folder of updates. New players begin on the islands in turn;
// "Map_BaseCamp@5" begins at level 5, "Map_BaseCamp@0" with the tutorial; the others know the game.
#include <unistd.h>

#include <chrono>

#include "engine/assets/Files.h"
#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "game/core/ResMgr.h"
#include "game/tables/TableDataMgr.h"
#include "server/Conversations.h"
#include "server/FirstIsland.h"

// In ms, to its noon: whoever plays hours ahead of the server stays within that day.
static int64_t DayFromNow(const char* date)
{
    using namespace std::chrono;
    int year = 0;
    unsigned month = 0, day = 0;
    if (std::sscanf(date, "%d-%u-%u", &year, &month, &day) != 3) return 0;
    sys_days wanted = year_month_day(std::chrono::year(year), std::chrono::month(month), std::chrono::day(day));
    return duration_cast<milliseconds>(wanted + hours(12) - system_clock::now()).count();
}

int main(int argc, char** argv)
{
    // The day on which the server is, for its festivals: server --day 2027-01-05 ...
    int64_t ahead = 0;
    if (argc > 2 && std::string_view(argv[1]) == "--day") {
        ahead = DayFromNow(argv[2]);
        argc -= 2;
        argv += 2;
    }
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
    if (database != ":memory:" && !engine::Files::Claim(database + ".lock")) {
        fprintf(stderr, "Dragon Isle is already running: another server has the players in %s\n", database.c_str());
        return EXIT_FAILURE;
    }
    GameServer server(database, islands);
    server.Now = [now = server.Now, ahead] { return now() + ahead; };
    Listener play(port(1, 7001), [&] { return conversations::Play(server); });
    auto post = [&](std::string_view page, std::string_view body) {
        auto answer = server.Post(page, body);
        play.GiveWord();
        return answer;
    };
    Listener web(port(2, 8001), [&] { return conversations::Web(play.Port(), updates, post); });
    if (play.Port() < 0 || web.Port() < 0) return EXIT_FAILURE;
    printf("game %d, web %d, players in %s\n", play.Port(), web.Port(), database.c_str());
    fflush(stdout);
    for (;;) pause();
}
