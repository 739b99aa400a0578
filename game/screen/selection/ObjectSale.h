#pragma once
#include <cstdint>

class MapObject;

// Sells map objects for gold, or destroys those that cannot be sold. Both remove the object from the island for good.
class ObjectSale {
public:
    static bool IsOpen();  // whether the player's level is high enough to sell and destroy
    // False at too low a level, and for the last dragon and the last bed of the island. A tip tells the player why.
    static bool CheckCanRemove(const MapObject& object);

    static void Sell(MapObject& object);     // the part of the price for which the player has no room is lost
    static void Destroy(MapObject& object);  // the object shrinks first, and is removed when it is gone
};
