#pragma once
#include "engine/core/Game.h"

namespace engine {

struct InputEvent;

// A running game, from the first frame to the last. The program has one; each test makes its own. With it ends all that
// belongs to it: connections, routines and tweens first, then the scene, then the state of every manager.
class GameLoop {
public:
    // One frame apart from drawing. Measured: as long as the last one took; given: exactly that long.
    void Frame();
    void Frame(double seconds);

    // What the window reports, at once.
    void Handle(const InputEvent& event);

    bool runInBackground = true;  // goes on while the window is minimised

private:
    void Steps();

    Game game;
    bool paused = false;
};

}  // namespace engine
