#pragma once
#include <cstdint>

class MapObject;

// Objects on the map that open once the player has paid gems for them: special balls, and some chests.
class LockedObject {
public:
    static bool CanPay(int32_t price);  // if not, a panel tells the player

    // Takes the price and opens the object; false when the player cannot pay. `actType`, an AFFECT_MATERIAL_TYPE, tells
    // the server what the gems were paid for.
    static bool Unlock(MapObject& object, int32_t price, int32_t actType);
    static void Open(MapObject& object);          // opens an object that has been paid for
    static void OfferTreasure(MapObject& chest);  // asks the player whether to unlock the chest for its price
};
