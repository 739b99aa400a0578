#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/core/Math.h"

namespace engine {
class Owner;
}

// What one of the player's currencies is: who holds it, how it is given, spent, reported and shown. Whoever gives,
// takes or shows one looks here. Each has a row in VariableDataTable, and a new one needs nothing else: it lies in the
// backpack, with the icon special_item_icon_ and its id. Currency.cpp tells of those that are kept or shown elsewhere.
struct Currency {
    int32_t id = 0;
    std::string icon = {};  // its sprite; without one, that of the id

    std::optional<int32_t> (*held)(int32_t id) = nullptr;  // nothing while the game has no such thing
    void (*change)(int32_t id, int32_t amount) = nullptr;  // here alone, within its limits
    void (*report)(int32_t id, int32_t amount) = nullptr;  // of a change here; null where the server decides first
    bool isInBackpack = false;                             // the server keeps it there, too

    // Of one for which there is only so much room.
    int32_t (*ceiling)() = nullptr;
    int32_t full = 0;     // the text that tells of it
    int32_t spilled = 0;  // the object that holds the rest

    engine::Color gain = engine::Color::Hex(0xFFCA28);  // of the number that rises from a tap
    int32_t missing = 24200101;  // the text that tells of too little; the one after it says where there is more

    // For its CurrencyBar. Calls `changed` when the amount or the ceiling has changed, as long as the listener lives.
    void (*watch)(int32_t id, const engine::Owner* listener, std::function<void(bool isGain)> changed) = nullptr;
    void (*sound)() = nullptr;  // played when an icon arrives at the bar

    static std::optional<Currency> Find(int32_t id);
    static void GivePaid(int32_t id, int32_t amount);  // whole, whatever the storehouses have room for
};
