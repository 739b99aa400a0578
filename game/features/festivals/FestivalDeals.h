#pragma once
#include <cstdint>

class MapObject;

// Deals on the festival's land: lights that the player hands in for points, and loot balls that are opened for gems.
// The server has to agree, but does not know that land. So each deal is stored until its answer has come. When the
// answer is lost, the points and gems that the server next reports tell whether the deal counted. If it did, the light
// is removed or the ball opened; else both stay as they were.
class FestivalDeals {
public:
    static void HandIn(MapObject& light);
    static void Open(MapObject& ball, int32_t price);
    static void Settle();  // ends deals whose reply was lost; called when the festival's data has been loaded
};
