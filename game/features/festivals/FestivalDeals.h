#pragma once
#include <cstdint>

class MapObject;

// What the player hands in for points or opens for gems on the festival's land. The server has to agree, but knows
// nothing of that land. So a deal is noted until its answer has come. Where none comes, what the server next says of
// points and gems tells whether it counted: then the light is gone or the ball is open, else they are as they were.
class FestivalDeals {
public:
    static void HandIn(MapObject& light);
    static void Open(MapObject& ball, int32_t price);
    static void Settle();  // the festival's data has come
};
