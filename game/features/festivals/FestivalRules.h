#pragma once
#include "game/features/festivals/FestivalDeals.h"
#include "game/map/MapRules.h"

// The rules of the festival's land.
struct FestivalRules : MapRules {
    bool CountGemsIfAllowed(int32_t) const override { return false; }
    void HandIn(MapObject& light) const override { FestivalDeals::HandIn(light); }
    void OpenBall(MapObject& ball, int32_t price) const override { FestivalDeals::Open(ball, price); }
};
