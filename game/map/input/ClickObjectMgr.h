#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/map/input/TapToMove.h"

namespace engine {
class HitBox;
}

class MapObject;

// Keeps the one object on the map that the player has chosen. A touch chooses an object, which is then outlined and
// described on the screen; another touch releases it. Also passes on taps to objects and to dead land.
class ClickObjectMgr : public engine::Component, public TapToMove {
public:
    void Created() override;

    // Raised when a finger goes down, and when a drag begins or ends. Passes the finger's place if it is on an object,
    // and the object that is chosen now, or null.
    static inline engine::GameEvent<engine::Vec2, MapObject*> Event_ClickObject;
    // A tap, before its effect.
    static inline engine::GameEvent<engine::Vec2, MapObject*> Event_ClickObjectInPeriodTimeLiftUp;

    static MapObject* ChoiceMapObject();
    static void ClickObject(engine::Vec2 place, MapObject* object);  // a finger went down; null: not on an object
    static void RecycleInstanceAllOutLine();

    static void ClickObjectInPeriodTimeLiftUp(engine::Vec2 place, MapObject& object);
    // Spares what is touched now at `place`, if the last tap has just removed an object above it: then it returns true,
    // and the touch must not tap it. For a moment the player taps on, a little longer if his taps follow each other
    // quickly. An object beside the removed one is what he means.
    static bool SpareUncovered(const engine::HitBox& hit, engine::Vec2 place);
    static void ClickUnlockButNotCuredObject(engine::Vec2 place);  // shows how far the dead cell there is cured
    // Hides the tip over a dead cell that light cannot cure.
    static void HideSuperDeadLandDes();
};
