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

// The whole program from its first scene on, with the stand-in server's two ports. Use it to test the start, the login
// and lost connections; all other tests use TestGame, which begins after the login.
struct Program {
    engine::ScratchFolder disk;
    std::optional<GameServer> server;
    std::unique_ptr<engine::GameLoop> loop;
    std::unique_ptr<Listener> listener;
    std::optional<engine::Driver> driver;
    bool isOffline = false;
    bool losesAnswers = false;  // the game server's answers get lost on their way
    bool isSlow = false;        // answers wait until this is false and the client or SendUnasked asks for them
    double distance = 0;        // seconds that each answer takes
    std::string webPage;        // the answer to all web requests, instead of the stand-in server's
    std::string damaged;        // the page that arrives damaged
    std::string fetched;        // the names of all pages that were requested
    std::string packaged = engine::Files::Packaged();
    std::function<std::string(std::string)> forges;      // changes the bytes that the game server sends
    std::function<std::string(std::string)> forgesPage;  // changes the pages of the web server

    explicit Program(std::string webPage = "") : webPage(std::move(webPage)) { Start(); }

    void Start();  // starts the program anew with the same files and server
    void Kill();   // starts anew without saving, as after a power cut, and goes to the island

    void KillServer();
    void StartServer();  // with the same players and port as before

    // Whether the title screen has appeared after so many seconds.
    bool IsAtTheTitleAfter(double seconds);

    void AgreeWhenAsked();
    void ReadTheNews();
    void UntilTheLoginIsOffered();
    void UntilTheIslandStands();  // logs in, as a guest if the player has to choose
    void Until(const std::function<bool()>& holds);

private:
    int32_t port = 0;
    std::string underWay;
};
