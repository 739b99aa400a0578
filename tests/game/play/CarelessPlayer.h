#pragma once
#include "tests/game/boot/Program.h"
#include "tests/game/map/CarelessHands.h"

namespace engine {
class Button;
}
class CarelessPlayer;

// Something that a careless player can do. Each feature adds its acts to the table in CarelessActs.cpp.
struct CarelessAct {
    const char* name;
    uint32_t weight;  // how often it is chosen, compared with others
    void (*play)(CarelessPlayer& player);
    bool (*isPossible)();  // whether it can be done now
};
extern const std::span<const CarelessAct> carelessActs;

void FindAnAlliance(CarelessPlayer& player);  // founds one, or asks to be let in
void LeadTheAlliance(CarelessPlayer& player);

// Something that goes wrong while a careless player plays. The table is in BadLuck.cpp.
struct BadLuck {
    const char* name;
    void (*happen)(CarelessPlayer& player);
};
extern const std::span<const BadLuck> badLuck;

// A simulated player who plays the whole program without a plan, while connections break and the machine is switched
// off. The day of the year, the island and everything that happens follow from the seed.
class CarelessPlayer : public Program {
public:
    // The seeds of the players: 1 to usualCount, or those that PLAYERS=100 or PLAYERS=101-200 asks for.
    static std::vector<uint32_t> Numbers(uint32_t usualCount);

    explicit CarelessPlayer(uint32_t seed, bool isNew = false);  // new players get the tutorial

    void Play(int acts);
    // Lets something go wrong. Then the player returns to the island and waits until everything has settled.
    void HaveBadLuck();

    // The faults found on the island, where the player has to be: objects that were lost or came from nothing, objects
    // in an impossible state, and differences from the server's copy. Empty when there are none.
    std::string Faults();
    // Restarts the program and returns what has changed among the player's belongings. Empty when nothing has.
    std::string ChangesAfterRestart(void (CarelessPlayer::*start)() = &CarelessPlayer::StartAgain);

    static bool IsAtHome();         // on the island, with no panel over the main screen
    void ComeHome();                // closes panels and leaves other maps until the player is at home
    void LeaveWindow();             // taps a button that closes a window, or beside a window that has none
    static std::string TopPanel();  // the name of the panel in front, such as MainUI
    uint32_t Dice(uint32_t sides) { return hands.random() % sides; }  // a random number below `sides`
    void Tap(engine::Vec2 place);  // with a finger, which rests for a moment and trembles
    void Tap(const engine::Button& button);
    void Tap(const engine::Node& element);
    // Taps a button with the first of these names that is within reach.
    bool TapOneOf(std::initializer_list<std::string_view> names);
    bool TapAt(const std::string& path);  // taps the node if it is visible
    std::vector<engine::Button*> ButtonsWithinReach() const;
    void Wait(double seconds) { driver->Step(seconds); }

    void OpenServer();
    void StartProgram();  // as after a power cut
    void Arrive();        // logs in and goes to the island
    void StartAgain();    // both of these
    // Quits the program and starts it again. The server does not send the player's game, so it comes from his device.
    void StartFromDevice();
    // Lets many merges, and all in the festival, bring a special ball, which sells one more of the merged object for
    // gems. Such balls are rare otherwise. Call it again in the festival, which has its own table of merges.
    static void MakeSpecialBallsCommon();
    int64_t Now() const;  // ms since 1970
    // Lets up to 30 hours pass, and returns them in ms. Often it is shortly before midnight then.
    int64_t LetHoursPass();

    CarelessHands hands;
    std::string HowToRepeat() const;  // the command that repeats this player, and all that the player has done
    std::string story;                // all that the player has done, one line for each act
    std::string noticed;              // faults that were noticed since the last call of Faults, one line for each
    // Whether the server has had a reason to refuse something since then: the player may have asked for what had ended
    // while he slept, or for what only a newer server knows.
    bool mayBeRefused = false;

private:
    std::string LastingMapFaults();

    int64_t firstDay = 0;   // ms since 1970: when the player's first day begins
    int64_t played = 0;     // ms that earlier runs of the program took
    int64_t startedOn = 0;  // days from 1970 until the program's last start
    size_t logRead = 0;     // lines of the log
    uint32_t seed;
    bool isNew;
};
