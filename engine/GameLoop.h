#pragma once
#include "engine/core/Game.h"

namespace engine {

struct InputEvent;

// A running game. The program has one; each test makes its own. Destroying it ends all that belongs to the game:
// connections, routines and tweens first, then the scene, then the state of every manager.
class GameLoop {
public:
    // Runs one frame, except for drawing. The clocks advance by `seconds` or, without it, by the time that has passed
    // since the last frame.
    void Frame();
    void Frame(double seconds);

    // Deals at once with an event that the window has reported.
    void Handle(const InputEvent& event);

    bool runInBackground = true;  // the game goes on while the window is minimised

private:
    void Steps();

    Game game;
};

}  // namespace engine
