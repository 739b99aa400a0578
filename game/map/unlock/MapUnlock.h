#pragma once
#include <vector>

#include "engine/Names.h"
#include "game/map/grid/Point.h"

struct MapUnlockData;

// The island's locked areas. Signs over the next ones to open tell what is needed (MapUnlockSlider). An area
// opens as a whole, while its clouds vanish one after another.
class MapUnlock {
public:
    static constexpr int32_t firstHighEndArea = 501;  // opens with any purchase
    // Only for the effects in the clouds. The rules for an area depend on its kind: see MapUnlockData::IsHighEnd.
    static bool IsHighEnd(int32_t sealLockId) { return sealLockId >= 500; }

    static void MapUnlockInit();  // called when the island is built
    static void ClearUnlock();    // called when the island is cleared

    static bool IsUnlockHighEndArea(int32_t areaId);  // true if the area is still locked on the loaded island
    // Opens an area that the player bought or was given. While the island is not loaded, the area waits until it is.
    static void UnlockHighEndArea(int32_t areaId);
    // Opens any locked area. `unlockByLevel`: the player's level opens an area that otherwise needs a purchase.
    static void RunUnlock(int32_t areaId, bool unlockByLevel);
    static inline GameEvent<int32_t> Event_UnLockHighArea;  // an area begins to open; passes its id
    static void GivePresent(const MapUnlockData& area);     // gives the area's commentReward, in a loot ball

    static void UnlockMapGrid(Point point);  // removes the cloud from a single cell
};
