#pragma once
#include <cstdint>

// Measures how long the player is away from the island, in chapters, raids and festivals. What fills up again there
// after taps has gone on meanwhile, and takes that time into account when the island is built again.
class MapObjectTimerControl {
public:
    static void LoadTimerValue();  // at login; who was away when the game ended still is
    static void SaveRemainTime();  // with a full save
    static void Init();            // the island stands, and has made use of it

    static int32_t IntegrationTime();  // seconds, once the player is back
};
