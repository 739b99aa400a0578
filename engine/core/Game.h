#pragma once
#include "engine/core/Owner.h"

namespace engine {

// The stage of a game's end at which a PerGame state is destroyed. Within one stage the state that was made last is
// destroyed first.
enum class Ends {
    First,       // what would still call into the game: connections, requests, posted actions, routines, tweens
    WithScene,   // the nodes, whose destructors may still use every manager
    Last,        // everything else
    WithPlayer,  // what belongs to one player: like Last, but also when another player logs in
};

// The lifetime of the state that managers and models keep in static PerGame variables: destroying the Game destroys all
// of it. The program makes one Game, tests make one after another.
class Game {
public:
    Game() = default;
    Game(const Game&) = delete;
    ~Game();

    // Call when another player logs in: destroys every Ends::WithPlayer state of the previous player. Each is made anew
    // at its next use.
    static void ChangePlayer() { End(Ends::WithPlayer, Ends::WithPlayer); }

    // One state in the list of those that end with the game.
    struct Slot {
        void* value = nullptr;
        Slot* next = nullptr;
        void (*end)(Slot&) = nullptr;
        Ends when = Ends::Last;
    };

    // Adds a slot, whose value has just been made, to the list. Aborts the program when the game is already destroying
    // its last states.
    static void Enter(Slot& slot);

private:
    static void End(Ends first, Ends last);

    static inline Slot* latest = nullptr;
    static inline bool ending = false;
};

// State of a manager or model, made at first use and destroyed when the game ends. The variable stands in the .cpp
// file:
//     engine::PerGame<State> S;      S().count++;
// Data of one player goes into a separate state, which is destroyed when another player logs in:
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
