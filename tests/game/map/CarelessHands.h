#pragma once
#include <random>

// Somebody who plays without a plan: now they merge something, now they drop anything anywhere, now they tap.
struct CarelessHands {
    explicit CarelessHands(uint32_t seed) : random(seed) {}

    void DropSomethingSomewhere();
    void TapSomething();

    int taps = 0;  // that gave something

    std::minstd_rand random;
};
