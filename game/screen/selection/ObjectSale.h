#pragma once

class MapObject;

// Parting with things: some are sold for gold, others only destroyed. Either way they leave the island for good.
class ObjectSale {
public:
    static bool IsAllowedYet();  // at the player's level

    // Not yet at the first levels, and never with the last dragon or the last bed. The player is told why.
    static bool CanPartWith(const MapObject& object);

    static bool BringsGold(const MapObject& object);  // or is only destroyed
    static void Sell(MapObject& object);              // gold that the treasury cannot hold is lost
    static void Destroy(MapObject& object);           // it shrinks away first
};
