#pragma once

// What every program that runs the game does before the first one begins, be it the game itself, a test or a benchmark.
class GameSetup {
public:
    static void Prepare();  // once is enough
};
