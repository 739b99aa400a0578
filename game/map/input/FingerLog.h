#pragma once
#include <cstdint>

#include "game/analytics/GuideLogUpLoad.h"

// Writes touches to the log of what new players do, each with its place on the screen and its cell.
class FingerLog {
public:
    static void GuideLogFinger(GuideLog_FingerType finger, GuideLog_TargetType target, int32_t objectId = 0);
};
