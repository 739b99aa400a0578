#pragma once
#include <cstdint>

class MapObject;

// Things on the map that open once gems are paid for them: special balls, and some chests.
class LockedObject {
public:
    static bool CanPay(int32_t price);  // else the player is told

    // False when he cannot pay. `actType` tells the server what for, an AFFECT_MATERIAL_TYPE.
    static bool Unlock(MapObject& object, int32_t price, int32_t actType);
    static void Open(MapObject& object);          // it has been paid for
    static void OfferTreasure(MapObject& chest);  // asks the player, and unlocks it for the price of its taps
};
