#pragma once
#include <cstdint>

class MapObject;

// The hit points of monsters and of what they can destroy; others have none.
class Body {
public:
    explicit Body(MapObject& object) : object(object) {}

    void ResetHP();  // whole again

    int64_t MaxHP() const { return maxHP; }
    int64_t CurrentHP() const { return currentHP; }

private:
    MapObject& object;
    int64_t maxHP = 0, currentHP = 0;
};
