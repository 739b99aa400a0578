#pragma once
#include <cstdint>
#include <functional>
#include <string_view>

// Sells action points for gems. The gems are taken at once and given back if the server refuses. The points come when
// the server has agreed.
class StaminaPurchase {
public:
    static int32_t Price(int32_t points);

    // `bought` runs when the player has the points. `logged` begins the line about it in the log. Nothing happens when
    // `points` is 0, when the player has too few gems, or while an earlier purchase waits for its answer.
    static void Buy(int32_t points, std::string_view logged, std::function<void()> bought = {});
};
