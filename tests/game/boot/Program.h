#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/assets/Files.h"
#include "engine/desktop/Driver.h"
#include "engine/GameLoop.h"
#include "server/GameServer.h"
#include "server/Listener.h"

// The program itself, from its first scene on, with the stand-in server's two ports in reach. TestGame begins where
// this one arrives: on the island.
struct Program {
    engine::ScratchFolder disk;
    std::optional<GameServer> server;
    std::unique_ptr<engine::GameLoop> loop;
    std::unique_ptr<Listener> listener;
    std::optional<engine::Driver> driver;
    bool isOffline = false;
    bool losesAnswers = false;  // what the game server says is lost on its way
    bool isSlow = false;        // or comes only once this is over and somebody speaks again
    double distance = 0;        // or always takes about so many seconds
    std::string webPage;        // instead of the stand-in server's own
    std::string damaged;        // the page that the network changes on its way
    std::string fetched;        // names of pages
    std::string packaged = engine::Files::Packaged();

    explicit Program(std::string webPage = "") : webPage(std::move(webPage)) { Start(); }

    void Start();  // again, with the same disk and server
    void Kill();   // as if the device had run out of power; then the player comes back to the island

    void KillServer();
    void StartServer();  // with the players and the port that it had

    // From the first scene to the title, which comes with the player's first question.
    bool IsAtTheTitleAfter(double seconds);

    void AgreeWhenAsked();
    void ReadTheNews();
    void UntilTheyAskWhoPlays();
    void UntilTheIslandStands();  // as a guest, where there is a choice
    void Until(const std::function<bool()>& holds);

private:
    int32_t port = 0;
    std::string underWay;
};
