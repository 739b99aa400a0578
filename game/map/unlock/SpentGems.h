#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/Event.h"

// The total of gems that the player has spent on the island. Some areas open when it is high enough.
class SpentGems {
public:
    static int32_t CostDiamondTotal();
    static void SetCostDiamondTotal(int32_t total);
    static inline engine::GameEvent<> Event_CostDiamondTotal;
    static void RequestCostDiamondTotal(std::function<void()> answered = {});  // called when the server has answered
    static void DiamondChange(int32_t change);  // called when the player's gems change; adds what was spent
};
