#pragma once
#include "game/features/squads/SquadFight.h"

// The rules of a raid. While it is quiet the raiders take what they find, for themselves; once the defenders are awake
// both sides walk up to each other, and each attacks who is nearest.
class PlunderFightingMgr : public SquadFight {
public:
    PlunderFightingMgr() : SquadFight(Rules()) {}

    void Idle(MapObject& fighter) override;
    void Collected(MapObject& fighter, MapObject& source) override;
    void KeepApart();  // whoever stands in another's place makes way, so that each of them is seen
};
