#pragma once
#include <string>

#include "engine/core/Math.h"
#include "engine/motion/Tween.h"

class MapObject;
namespace engine {
class Node;
class Skeleton;
}  // namespace engine

// How an object moves while nothing happens to it: monsters hover, what is new pops up, and things on living land
// shake now and then, breathe or float, as their row says. Some have a sign over them that bobs.
class EntityAnimation {
public:
    explicit EntityAnimation(MapObject& object) : object(object) {}

    void FindParts();  // once for an instance
    void Reset();      // for each life
    void Update();

    void PlayIdleAnimation();     // of monsters
    void PlayCollectAnimation();  // of monsters at work
    void PlayAttackAnimation();   // in its middle they begin to shoot
    void EntityAnimationInit();
    void StopEntityIdleAnimation();
    void Breathe();  // once its lock is open
    void Lift();     // off its cells and into the player's hand; its shadow stays
    void PutDown();
    void InitEffect();  // when it comes into being, for those that have one

    engine::Node* EntityNode() const { return entityNode; }

private:
    void EntityIdleAnimationStart();
    void ResetEntityIdleAnimationInterval();
    void HandleAnimationStateEvent(const std::string& moment);
    void PlayEntityEffect();

    MapObject& object;
    engine::Node* entityNode = nullptr;
    engine::Vec3 entityPosition;  // at rest
    engine::Node* effectNode = nullptr;
    engine::Node* tipAnimation = nullptr;
    engine::Skeleton* skeleton = nullptr;
    engine::Tween hovering;
    bool isPlaying = false;
    float interval = 0, timer = 0;
};
