#pragma once
#include <cstdint>

class MapObject;

enum class FightingCamp { None, PlayerCamp, EnemyCamp };

// What a raid or a war lays down for those who take part in it. Whoever stages it lets MapObject::fight point to his
// rules; all others on the map fight, rest and die as the land they stand on has it.
class Fight {
public:
    struct Bonus {
        float share = 0;       // more of what a shot does anyway
        int32_t addition = 0;  // with each attack, divided among its shots
    };

    virtual ~Fight() = default;

    virtual bool IsOn() const = 0;   // before and after it nobody strikes, and nobody is hurt
    virtual bool Walks() const = 0;  // or they shoot from where they stand, however far it is
    virtual FightingCamp CampOf(const MapObject& fighter) const = 0;
    virtual Bonus BonusOf(const MapObject& fighter) const = 0;
    virtual void Idle(MapObject& fighter) = 0;  // in each frame: it chooses what to do next, or waits
    // It has harvested, and what it got is not for the land it stands on.
    virtual void Collected(MapObject& fighter, MapObject& source) = 0;
    virtual void Died(MapObject& fighter) = 0;  // after its last animation, instead of loot and removal
};
