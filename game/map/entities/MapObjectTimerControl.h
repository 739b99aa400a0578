#pragma once
#include <cstdint>

// Measures how long the player is away from the island, in chapters, raids and festivals. When the island is built
// again, TapJob takes that time off its cooldowns.
class MapObjectTimerControl {
public:
    static void LoadTimerValue();  // at login: goes on from the time that was saved
    static void SaveRemainTime();  // with each full save
    static void Init();            // sets the time back to 0, once the island is built

    static int32_t IntegrationTime();  // seconds that the player was away; 0 except while the island is built
};
