#pragma once
#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "engine/core/Math.h"

class MapObject;
namespace engine {
class Owner;
}

// How one of the player's currencies is kept, changed, reported to the server and shown. Code that gives, takes or
// shows a currency asks Currency::Find for it.
//
// Each currency has a row in VariableDataTable. A new one needs nothing else: the backpack keeps it, and its icon is
// the sprite special_item_icon_ with the currency's id. The table in Currency.cpp holds those that work in another way.
// A feature that keeps a currency itself describes it with a Currency::Kept in its own file.
struct Currency {
    int32_t id = 0;
    std::string icon = {};  // the sprite's name; if empty, the sprite is named like the id
    // For a currency that changes every month: in July its icon is named `icon` and "_07", and the ids of its texts are
    // 700 higher than in VariableDataTable.
    int32_t (*month)() = nullptr;

    // How much the player has. nullopt while the currency does not exist, such as tickets between two festivals.
    std::optional<int32_t> (*held)(int32_t id) = nullptr;
    void (*change)(int32_t id, int32_t amount) = nullptr;  // adds on this device only, within the currency's limits
    void (*report)(int32_t id, int32_t amount) = nullptr;  // tells the server; null if the server books changes itself
    // Gives the player what he has found by chance in an object on the map, within today's limit. Null if the currency
    // is never found.
    void (*drop)(int32_t id, int32_t amount, const MapObject& from) = nullptr;
    bool isInBackpack = false;  // kept by BackpackModel, and in the server's backpack

    // For currencies with a ceiling.
    int32_t (*ceiling)() = nullptr;
    int32_t noRoomText = 0;     // id of the text that says that the ceiling is reached
    int32_t spilledObject = 0;  // id of the map object that holds what a tap gives beyond the ceiling

    engine::Color gainColor = engine::Color::Hex(0xFFCA28);  // colour of the number that rises when a tap gave some
    int32_t notEnoughText = 24200101;  // id of the text "not enough"; the next id says where to get more

    // For the currency's CurrencyBar. `watch` calls `changed` after each change of the amount or the ceiling, as long
    // as the listener lives. `isGain` lets the bar wait for an icon that flies to it, so it is false for a new ceiling.
    // `sound` is played when an icon arrives at the bar.
    void (*watch)(int32_t id, const engine::Owner* listener, std::function<void(bool isGain)> changed) = nullptr;
    void (*sound)() = nullptr;

    static std::optional<Currency> Find(int32_t id);

    // Adds a currency that a feature keeps, for as long as the program runs.
    struct Kept {
        explicit Kept(Currency currency);
    };

    // Tells the player if there is no room for all of a gain that he is about to get. The rest of it is lost.
    static void TellIfNoRoom(int32_t id, int32_t gain);
    // Adds what the player has paid for, even above the ceiling.
    static void GiveBeyondCeiling(int32_t id, int32_t amount);
};
