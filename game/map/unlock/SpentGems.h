#pragma once
#include <cstdint>

#include "engine/core/Event.h"

// The gems that the player has ever spent on the island, by which some land opens.
class SpentGems {
public:
    static int32_t CostDiamondTotal();
    static void SetCostDiamondTotal(int32_t total);
    static engine::Event<>& Event_CostDiamondTotal();
    static void RequestCostDiamondTotal();
    static void DiamondChange(int32_t change);  // the player's gems have changed
};
