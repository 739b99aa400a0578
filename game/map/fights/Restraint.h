#pragma once
#include <cstdint>

enum class MonsterType : int32_t;

// Whose kind beats whose, seen from the attacker.
enum class RestraintRelationship { None, Restraint, Berestraint };

// Each kind of fighter beats one other.
class Restraint {
public:
    // By the ids of monsters or bosses.
    static RestraintRelationship GetRestraintRelationship(int32_t attacker, int32_t destruct);
    static MonsterType GetRestraintType(MonsterType type);  // the one that beats it
};
