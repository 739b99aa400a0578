#pragma once
#include "game/features/squads/SquadFight.h"

// The rules of a raid. Until the defenders wake up, the player's dragons collect items by themselves. Then both sides
// walk up to each other, and each dragon attacks the nearest opponent.
class PlunderFightingMgr : public SquadFight {
public:
    PlunderFightingMgr() : SquadFight(Rules()) {}

    void Idle(MapObject& fighter) override;
    void Collected(MapObject& fighter, MapObject& source) override;
};
