#pragma once
#include <gtest/gtest.h>

#include <memory>

#include "engine/assets/Files.h"
#include "engine/desktop/Driver.h"
#include "engine/GameLoop.h"
#include "server/GameServer.h"
#include "server/Listener.h"

// The real game without a window: real nodes, panels and tweens, a disk of its own in memory, and a server that answers
// within a step. It begins logged in and connected, without a map. Step runs whole frames of 1/30 s; Tap and Show
// return when what they set in motion has come to rest.
class TestGame {
public:
    TestGame();

    void Step(double seconds) { driver->Step(seconds); }
    void Tap(std::string_view path);
    engine::Node* Show(std::string_view panel);  // on a canvas of its own, in front of all others

    std::string Text(std::string_view path) const { return driver->Text(path); }
    bool Visible(std::string_view path) const { return driver->Visible(path); }

    // Ends the game and starts it again with the same disk and server.
    void Restart();

    GameServer server{":memory:"};
    std::unique_ptr<engine::Driver> driver;

private:
    void Start();
    void LogIn();
    void Settle();

    engine::ScratchFolder disk;
    std::unique_ptr<engine::GameLoop> loop;
    std::unique_ptr<Listener> listener;
    int panels = 0;
};
