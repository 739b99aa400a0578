#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/map/input/TapToMove.h"

class MapObject;

// The one thing on the map that the player looks at: touched once it is outlined and described, touched again it is let
// go. Here a tap also reaches the thing, or the dead land below the finger.
class ClickObjectMgr : public engine::Component, public TapToMove {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;

    // Where the finger went down, and what is chosen since; null when nothing is.
    static engine::Event<engine::Vec2, MapObject*>& Event_ClickObject();
    static engine::Event<engine::Vec2, MapObject*>& Event_ClickObjectInPeriodTimeLiftUp();  // a tap, before it acts

    static MapObject* ChoiceMapObject();
    static void ClickObject(engine::Vec2 place, MapObject* object);  // the finger is down, on this or on nothing
    static void RecycleInstanceAllOutLine();

    static void ClickObjectInPeriodTimeLiftUp(engine::Vec2 place, MapObject& object);
    static void ClickUnlockButNotCuredObject(engine::Vec2 place);  // tells what the dead land there still needs
};
