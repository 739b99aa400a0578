#pragma once
#include "engine/core/Math.h"
#include "engine/core/Owner.h"

class MapObject;

// How monsters get from one place to another: in a straight line, one step a frame, looking where they go.
class Walk {
public:
    explicit Walk(MapObject& object) : object(object) {}

    void Move();  // a step towards the target
    // So many times as fast as usual, and not quite to the middle of it.
    void Move(float haste, engine::Vec3 aside = {});
    float CalculateDistance() const;
    void Wander();  // a step towards a place
    bool HasArrived() const;
    void Drift();  // as rain clouds do: slowly to the right, and not for ever
    void UpdateFaceDirection(engine::Vec3 place);

    engine::Ref<MapObject> targetObject;
    engine::Vec3 targetPos;
    bool isDoubleClick = false;  // the player sent it, and it hurries
    float driftTime = 0;         // since somebody last held it up

private:
    void StepTowards(engine::Vec3 place, float speed);
    float MoveSpeed() const;

    MapObject& object;
};
