#pragma once
#include <cstdint>

class MapObject;

// Parting with things: some are sold for gold, others only destroyed. Either way they leave the island for good.
class ObjectSale {
public:
    static bool IsAllowedYet();  // at the player's level

    // Not yet at the first levels, and never with the last dragon or the last bed. The player is told why.
    static bool CanPartWith(const MapObject& object);

    static bool BringsGold(const MapObject& object);  // or is only destroyed
    static int32_t GoldFor(const MapObject& object);  // as much of its price as the treasury can still hold
    static void Sell(MapObject& object);              // the rest is lost
    static void Destroy(MapObject& object);           // it shrinks away first
};
