#pragma once
#include <string>

#include "engine/core/Math.h"
#include "engine/motion/Tween.h"

class MapObject;
namespace engine {
class Node;
class Skeleton;
}  // namespace engine

// The small animations of an object's picture. Monsters hover, new objects pop up, and objects on cured land shake,
// breathe or float as their row says. Some templates have a sign over the object, the node `tipAnimation`: it bobs.
class EntityAnimation {
public:
    explicit EntityAnimation(MapObject& object) : object(object) {}

    void FindParts();  // once for each instance of the pool: finds the nodes of its template
    void Reset();      // each time the instance is taken from the pool
    void Update();

    void PlayIdleAnimation();     // monsters only
    void PlayCollectAnimation();  // of monsters at work
    void EndCollectAnimation();   // the monster goes on hovering from the height that it has
    void PlayAttackAnimation();   // in the middle of it the monster begins to shoot
    void EntityAnimationInit();   // a new object pops up
    void StopEntityIdleAnimation();
    void Breathe();  // pulses without end; for an object whose lock has been opened
    void Lift();     // raises the picture while the player drags the object; the shadow stays below
    void PutDown();
    void InitEffect();  // the effect with which a new object appears, if its row has one for this map

    engine::Node* EntityNode() const { return entityNode; }

private:
    void EntityIdleAnimationStart();
    void ResetEntityIdleAnimationInterval();
    void HandleAnimationStateEvent(const std::string& moment);
    void PlayEffectOnce();

    MapObject& object;
    engine::Node* entityNode = nullptr;
    engine::Vec3 entityPosition;  // of entityNode, at rest
    engine::Node* effectNode = nullptr;
    engine::Node* tipAnimation = nullptr;
    float tipHeight = 0;  // of tipAnimation, at rest
    engine::Skeleton* skeleton = nullptr;
    engine::Tween hovering, nodding;
    bool isBusy = false;  // an idle animation plays, or the player holds the object; no other begins meanwhile
    float entityIdleAnimationInterval = 0, entityIdleAnimationTimer = 0;
};
