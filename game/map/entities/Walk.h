#pragma once
#include "engine/core/Math.h"
#include "engine/core/Owner.h"

class MapObject;

// How monsters get from one place to another: in a straight line, one step a frame, looking where they go.
class Walk {
public:
    explicit Walk(MapObject& object) : object(object) {}

    void Move();                      // a step towards the target
    void Move(float haste);           // the same, but `haste` times as fast as usual
    float CalculateDistance() const;  // to the target
    void Wander();                    // a step towards targetPos
    bool HasArrived() const;
    void Drift();  // moves a rain cloud slowly to the right, for a limited time
    void UpdateFaceDirection(engine::Vec3 place);

    engine::Ref<MapObject> targetObject;
    engine::Vec3 targetPos;
    bool isDoubleClick = false;  // the player has called the dragon with a double tap, and it hurries
    float driftTime = 0;         // seconds that a rain cloud has drifted since the player last held it

private:
    void StepTowards(engine::Vec3 place, float speed);
    float MoveSpeed() const;

    MapObject& object;
};
