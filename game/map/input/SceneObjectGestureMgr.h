#pragma once
#include "engine/input/Gestures.h"
#include "engine/scene/Component.h"
#include "game/map/input/FingerMgr.h"

class MapObject;

// The last touch of an object on the map, and what may still become of it. SceneObjectGestureMgr decides all of this
// when the finger goes down. Whatever happens later only takes something away.
struct Touch {
    engine::Ref<MapObject> object;  // stays selected until the next touch of the map
    bool canDrag = false;           // the finger holds the object
    bool canTap = false;            // the object is tapped if the finger is lifted soon
    bool canSend = false;           // the next tap on free land moves the object there; a second touch takes that back
    double began = 0;               // in game time
};

// Turns touches into actions on the map's objects: selecting, dragging, dropping and tapping them.
class SceneObjectGestureMgr : public engine::Component {
public:
    void Created() override;

    static const Touch& LastTouch();
    static void SetLastTouch(const Touch& touch);  // the object of the one before is no longer selected
    static MapObject* SelectMapObject();           // the object of that touch
    // Takes the object from the finger that holds it. A dragged one is dropped where it is, or returns to where it was.
    // Returns whether one was dragged.
    static bool PutDown(bool whereItWas = false);

private:
    void OnFingerDown(FingerMgrOperation operation, const engine::Gesture& gesture);
    void OnFingerUp(FingerMgrOperation operation, const engine::Gesture& gesture);
    void OnDrag(FingerMgrOperation operation, const engine::Gesture& gesture);
    void ClickLand(const engine::Gesture& gesture);
    void MoveChosenObject(FingerMgrOperation operation, const engine::Gesture& gesture);

    double firstTouch = 0;  // when the first of the fingers that are down came, in real time
};
