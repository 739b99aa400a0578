#pragma once
#include <cstdint>

enum class MonsterType : int32_t;

// Whether the attacker's kind beats the victim's (Restraint) or is beaten by it (Berestraint).
enum class RestraintRelationship { None, Restraint, Berestraint };

// Each kind of fighter beats one other.
class Restraint {
public:
    // The ids are those of dragons or bosses.
    static MonsterType TypeOfFighter(int32_t id);
    static RestraintRelationship GetRestraintRelationship(int32_t attacker, int32_t destruct);
    static MonsterType GetRestraintType(MonsterType type);  // the type that beats this one
};
