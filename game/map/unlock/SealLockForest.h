#pragma once
#include "game/map/grid/Point.h"

// Things stir in the clouds over locked land, now here and now there. The more land is locked, the more of them there
// are; those whose land opens end with it.
class SealLockForest {
public:
    static void SealLockMapGridAddEffectInit();  // once an island stands
    static void ClearSealLockMapGridEffect();    // when it goes
    static void ClearUnlockSeallockRelatedData(Point cell);
};
