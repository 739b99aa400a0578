#pragma once
#include "engine/input/Gestures.h"
#include "engine/scene/Component.h"
#include "game/map/input/FingerMgr.h"

class MapObject;

// Turns touches into actions on the map's objects: selecting, dragging, dropping and tapping them.
class SceneObjectGestureMgr : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void Update() override;

    static MapObject* SelectMapObject();
    static void SetSelectMapObject(MapObject* object);
    // Takes the object from the finger that holds it. A dragged one is dropped where it is, or returns to where it was.
    // Returns whether one was dragged.
    static bool PutDown(bool whereItWas = false);

private:
    void OnFingerDown(FingerMgrOperation operation, const engine::Gesture& gesture);
    void OnFingerUp(FingerMgrOperation operation, const engine::Gesture& gesture);
    void OnDrag(FingerMgrOperation operation, const engine::Gesture& gesture);
    void ClickLand(const engine::Gesture& gesture);
    void MoveChosenObject(FingerMgrOperation operation, const engine::Gesture& gesture);
    static void Select(MapObject* object);

    float secondsSinceTouch = 0;  // seconds since the last touch of an object
    double firstTouch = 0;        // when the first of the fingers that are down came, in real time
};
