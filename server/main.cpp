// The stand-in game server for play on this machine.
//     --port 7001 --web 8001   the ports of the game and of its web pages; 0 takes a free one
//     --database FILE          stores the players there; ":memory:" forgets them
//     --updates FOLDER         contains archives that clients download before they log in
//     --island Map_Islet       where new players begin, without the tutorial: Map_BaseCamp@5 at level 5. The default
//                              is Map_BaseCamp@0, with the tutorial
//     --day 2027-01-05         the day of the server's calendar, for festivals and activities
#include <csignal>

#include "engine/assets/Files.h"
#include "engine/core/Date.h"
#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/desktop/Options.h"
#include "game/core/ResMgr.h"
#include "game/tables/TableDataMgr.h"
#include "server/Conversations.h"
#include "server/desks/Activities.h"
#include "server/FirstIsland.h"

int main(int count, char** words)
try {
    std::optional<std::string> gamePort, webPort, database, updates, island, day;
    if (!engine::ReadOptions(count, words,
                             {{"--port", gamePort},
                              {"--web", webPort},
                              {"--database", database},
                              {"--updates", updates},
                              {"--island", island},
                              {"--day", day}})) {
        return 2;
    }
    auto port = [](const auto& word, uint16_t otherwise) {
        return word ? uint16_t(engine::text::ToInt(*word).value_or(otherwise)) : otherwise;
    };
    // `play` ends the server with SIGTERM, Ctrl+C and a closed terminal with the others. All threads leave these
    // signals to main, which then closes the database: otherwise the latest changes would stay in a second file beside
    // it.
    sigset_t end;
    sigemptyset(&end);
    sigaddset(&end, SIGTERM);
    for (int signal : {SIGINT, SIGHUP}) {
        struct sigaction present;
        sigaction(signal, nullptr, &present);
        // `play` and nohup start the server with ignored signals, which sigwait would return too.
        if (present.sa_handler != SIG_IGN) sigaddset(&end, signal);
    }
    pthread_sigmask(SIG_BLOCK, &end, nullptr);
    engine::Game state;
    engine::Log::SetConsole(true, engine::LogLevel::Warning);
    ResMgr::Init();
    // Load the tables on this thread, because the sockets' thread may only read them.
    TableDataMgr::LoadAllData();
    if (!island) island = "Map_BaseCamp@0";
    if (!database) database = engine::Files::Persistent("server.db");
    if (!updates) updates = engine::Files::Persistent("updates");
    engine::Files::MakeFolder(engine::Files::Persistent());
    if (database != ":memory:" && !engine::Files::Claim(*database + ".lock")) {
        fprintf(stderr, "Dragon Isle is already running: another server has the players in %s\n", database->c_str());
        return EXIT_FAILURE;
    }
    GameServer server(*database, *island, true);
    if (day) {
        auto midnight = engine::ReadDate("yyyy-MM-dd", *day);
        if (!midnight) {
            fprintf(stderr, "\"%s\" is no day like 2027-01-05\n", day->c_str());
            return 2;
        }
        // Begin at noon, so that it is the same day in time zones some hours ahead of the server.
        server.SetClock(*midnight + 12 * 3'600'000);
    }
    FirstIsland(island->substr(0, island->find('@')));
    activities::CheckCalendar(server.Now() / 1000);
    Listener play(port(gamePort, 7001), [&] { return conversations::Play(server); });
    const std::string letters = engine::Files::Persistent("letters.txt");
    auto post = [&](std::string_view page, std::string_view body) -> std::optional<std::string> {
        // Letters to the makers. The player can pass them on. Like the notices in the game, they have the time in UTC.
        std::string date = engine::FormatDate("yyyy-MM-dd HH:mm:ss ", engine::Time::LocalMilliseconds());
        if (page == "/contact_us" && !engine::Files::Append(letters, date + std::string(body) + "\n")) return {};
        auto answer = server.Post(page, body);
        play.SendUnasked();
        return answer;
    };
    Listener web(port(webPort, 8001), [&] { return conversations::Web(play.Port(), *updates, post); });
    if (play.Port() < 0 || web.Port() < 0) {
        throw std::runtime_error("a port is not free. Choose others with --port and --web");
    }
    printf("game %d, web %d, players in %s\n", play.Port(), web.Port(), database->c_str());
    fflush(stdout);
    int received;
    sigwait(&end, &received);
    return EXIT_SUCCESS;
} catch (const std::exception& fault) {
    fprintf(stderr, "The server cannot start: %s\n", fault.what());
    return 2;
}
