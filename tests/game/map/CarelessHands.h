#pragma once
#include <random>

// The hands of a simulated player who plays without a plan: merges, drops objects anywhere, and taps.
struct CarelessHands {
    explicit CarelessHands(uint32_t seed) : random(seed) {}

    void DropSomethingSomewhere();
    void TapSomething();

    int taps = 0;  // the number of taps that gave something

    std::minstd_rand random;
};
