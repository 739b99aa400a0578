#pragma once
#include "engine/core/Owner.h"

namespace engine {

// When a state ends, while its game does. Equal ones end latest first.
enum class Ends {
    First,      // what would still call into the game: connections, requests, posted actions, routines, tweens
    WithScene,  // the nodes, whose last calls may still use every manager
    Last,
    WithPlayer,  // what one player has: also when somebody else logs in
};

// The running game, as far as its class-level state goes: while one exists, every PerGame keeps its value; when it
// ends, they all end with it. A test makes one after another, the program makes just one.
class Game {
public:
    Game() = default;
    Game(const Game&) = delete;
    ~Game();

    // Somebody else plays on. All that belongs to the player before is forgotten, and made anew at its next use.
    static void ChangePlayer() { End(Ends::WithPlayer, Ends::WithPlayer); }

    struct Slot {
        void* value = nullptr;
        Slot* next = nullptr;
        void (*end)(Slot&) = nullptr;
        Ends when = Ends::Last;
    };

    // Enters a slot that has just been filled into the list of what ends with the game.
    static void Enter(Slot& slot);

private:
    static void End(Ends first, Ends last);

    static inline Slot* latest = nullptr;
    static inline bool ending = false;
};

// State of a manager or model, made at first use and kept until the game ends. It stands in the .cpp file:
//     engine::PerGame<State> S;      S().count++;
// What belongs to one player stands in a state of its own, which nobody has to empty:
//     engine::PerGame<Player, Ends::WithPlayer> P;
template <class T, Ends stage = Ends::Last>
class PerGame : Game::Slot {
public:
    T& operator()()
    {
        if (!value) [[unlikely]]
            Make();
        return *static_cast<T*>(value);
    }
    T* operator->() { return &(*this)(); }

private:
    [[gnu::noinline]] void Make()
    {
        when = stage;
        end = [](Slot& slot) { delete static_cast<T*>(std::exchange(slot.value, nullptr)); };
        value = new T;
        Game::Enter(*this);
    }
};

}  // namespace engine
