#pragma once
#include "engine/input/Gestures.h"
#include "engine/scene/Component.h"
#include "game/map/input/FingerMgr.h"

class MapObject;

// Turns touches into what happens to the things on the map: which one is selected, and when one is dragged, dropped or
// tapped.
class SceneObjectGestureMgr : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void Update() override;

    static MapObject* SelectMapObject();
    static void SetSelectMapObject(MapObject* object);
    static void Tap(MapObject& object);  // as a finger does, for what stands for the object
    static void LetGo();                 // what is selected
    static void PutDown();               // what a finger holds

private:
    void OnFingerDown(FingerMgrOperation operation, const engine::Gesture& gesture);
    void OnFingerUp(FingerMgrOperation operation, const engine::Gesture& gesture);
    void OnDrag(FingerMgrOperation operation, const engine::Gesture& gesture);
    void TouchedMap(const engine::Gesture& gesture);
    void TappedMap(FingerMgrOperation operation, const engine::Gesture& gesture);
    static void Select(MapObject* object);

    float pressUpTimeInterval = 0;  // since the last touch of an object
};
