#pragma once
#include <cstdint>
#include <functional>

// Sells action points for gems. The gems are taken at once and given back if the server refuses. The points come when
// the server has agreed.
class StaminaPurchase {
public:
    static int32_t Price(int32_t points);

    // `bought` runs when the player has the points. Nothing happens when `points` is 0, when the player has too few
    // gems, or while an earlier purchase waits for its answer.
    static void Buy(int32_t points, std::function<void()> bought = {});
};
