#pragma once
#include <cstdint>
#include <optional>
#include <string_view>

class Counter;

// What one of the player's currencies is: where it is kept and how it looks. Whoever gives, takes or shows one looks
// here, so a new currency is a row in Currency.cpp.
struct Currency {
    int32_t id = 0;         // one of DirectModificationDataID
    std::string_view icon;  // its sprite; without one, that of the id

    std::optional<int32_t> (*held)() = nullptr;  // nothing while the game has no such thing
    void (*change)(int32_t amount) = nullptr;    // here alone, within its limits

    bool isInBackpack = false;        // the server keeps it there, too
    std::string_view inText = {};     // the icon within a text, for prices
    int32_t missing = 24200101;       // the text that tells of too little; the one after it says where there is more
    Counter* (*counter)() = nullptr;  // on the screen of the game mode that is on, or null

    static const Currency* Find(int32_t id);
    static void GivePaid(int32_t id, int32_t amount);  // whole, whatever the storehouses have room for
    static Counter* CounterOf(int32_t id);             // null as well for what is no currency
};
