#pragma once
#include "game/map/grid/Point.h"

// Plays effects in the clouds over locked land, each for a while in a random cell. The more land is locked, the more
// effects there are. An effect ends when its cell opens.
class SealLockForest {
public:
    static void SealLockMapGridAddEffectInit();              // called when the island is built
    static void ClearSealLockMapGridEffect();                // called when the island is cleared
    static void ClearUnlockSeallockRelatedData(Point cell);  // called when the cell opens
};
