#pragma once

// Registers the game's layers and templates, and reads the colours of its log. Every program that runs the game calls
// it first: the game itself, tests and benchmarks.
class GameSetup {
public:
    static void Prepare();  // once in each process
};
