#pragma once
#include <vector>

#include "engine/Names.h"
#include "game/map/grid/Point.h"

struct MapUnlockData;
class MapUnlockSlider;

// The island's locked areas. A sign over each of those that come next tells what opens it; an area opens as a whole,
// one cloud after another.
class MapUnlock {
public:
    static constexpr int32_t firstHighEndArea = 501;  // comes with any purchase
    static bool IsHighEnd(int32_t sealLockId) { return sealLockId >= 500; }

    static void MapUnlockInit();  // once an island stands
    static void ClearUnlock();    // when it goes

    static bool IsUnlockHighEndArea(int32_t areaId);  // whether it is still locked on the island that is loaded
    // Without its sign: something was bought or given. Where no island is loaded, the next one begins with it.
    static void UnlockHighEndArea(int32_t areaId);
    static void RunUnlock(int32_t areaId, bool unlockByLevel);
    static Event<int32_t>& Event_UnLockHighArea();  // an area begins to open

    static void UnlockMapGrid(Point point);  // takes the cover off a single cell
};
