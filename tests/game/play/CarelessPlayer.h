#pragma once
#include "tests/game/boot/Program.h"
#include "tests/game/map/CarelessHands.h"

namespace engine {
class Button;
}
class CarelessPlayer;

// Something that players do. Each feature adds its own to the table in CarelessActs.cpp.
struct CarelessAct {
    const char* name;
    uint32_t weight;  // how often it is chosen
    void (*play)(CarelessPlayer& player);
    bool (*isPossible)();  // now
};
extern const std::span<const CarelessAct> carelessActs;

void FindAnAlliance(CarelessPlayer& player);  // founds one, or asks to be let in
void LeadTheAlliance(CarelessPlayer& player);

// What goes wrong while they play: a table in BadLuck.cpp.
struct BadLuck {
    const char* name;
    void (*happen)(CarelessPlayer& player);
};
extern const std::span<const BadLuck> badLuck;

// Somebody who plays the whole program without a plan, over a line that breaks and on a machine that goes out. Their
// day in the year, their island and all that happens follow from the seed.
class CarelessPlayer : public Program {
public:
    // PLAYERS=100 ./test CarelessPlayers plays ten thousand acts; with PLAYERS=101-200 others do.
    static std::vector<uint32_t> Numbers(uint32_t usualCount);

    explicit CarelessPlayer(uint32_t seed, bool isNew = false);  // newcomers are led by the tutorial

    void Play(int acts);
    // Something goes wrong; then the player comes home and waits until nothing is under way.
    void HaveBadLuck();

    // What is wrong then: goods that went astray meanwhile, things that stand askew, and all that the server's copy has
    // otherwise. No text for nothing.
    std::string Faults();
    // What of the player's belongings a new start brings otherwise. No text for nothing.
    std::string WhatANewStartChanges();

    static bool IsAtHome();  // on the island, with nothing before it
    void ComeHome();
    uint32_t Dice(uint32_t sides) { return hands.random() % sides; }
    void Tap(const engine::Button& button);
    bool TapOneOf(std::initializer_list<std::string_view> names);  // of those within reach
    bool TapAt(const std::string& path);                           // where it shows
    std::vector<engine::Button*> ButtonsWithinReach() const;
    void Wait(double seconds) { driver->Step(seconds); }

    void OpenServer();
    void StartAgain();  // with the program
    void Arrive();      // whoever plays
    // Which take others weeks of merging: one more of what was made, for gems. The festival has merges of its own.
    static void MakeSpecialBallsCommon();
    int64_t Now() const;     // ms since 1970
    int64_t LetHoursPass();  // ms. Many nights end shortly before midnight.

    CarelessHands hands;
    std::string story;   // all that was done
    std::string astray;  // goods, since the last look for faults, and whatever else stood out meanwhile

private:
    std::string LastingDisorder();

    int64_t dawn = 0, played = 0;  // ms: when the seed's day begins, and how long earlier programs ran
    uint32_t seed;
    bool isNew;
};
