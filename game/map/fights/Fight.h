#pragma once
#include <cstdint>

class MapObject;

enum class FightingCamp { None, PlayerCamp, EnemyCamp };

// The rules that a raid or a war sets for its fighters, whose MapObject::fight points to them. All other monsters
// follow the usual rules of the map.
class Fight {
public:
    struct Bonus {
        float share = 0;       // added to each shot, as a part of its damage: 0.1 for 10 %
        int32_t addition = 0;  // added to each attack, in points, and divided among its shots
    };

    virtual ~Fight() = default;

    virtual bool IsFighting() const = 0;  // before and after the fight nobody attacks and nobody is hurt
    virtual bool Walks() const = 0;       // if not, fighters shoot from where they stand, at any distance
    // Whether a fighter whose time to shoot is over fires its remaining shots at once. Otherwise they are lost.
    virtual bool FiresEveryShot() const { return false; }
    virtual FightingCamp GetMonsterFightingCamp(const MapObject& fighter) const = 0;
    virtual Bonus GetAttackIncrease(const MapObject& fighter) const = 0;
    // Called in each frame for an idle fighter: decides what the fighter does next, or lets it wait.
    virtual void Idle(MapObject& fighter) = 0;
    // The fighter has harvested. The yield does not appear on the map: this decides what becomes of it.
    virtual void Collected(MapObject& fighter, MapObject& source) = 0;
    // Called after the fighter's death animation, instead of leaving loot and removing the fighter from the map.
    virtual void Died(MapObject& fighter) = 0;
};
