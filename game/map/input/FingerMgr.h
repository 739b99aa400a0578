#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/input/Gestures.h"
#include "engine/scene/Component.h"

class MapObject;

// What a touch controls, from the moment the finger goes down until it is lifted.
enum class FingerMgrOperation {
    None,             // nothing: the touch began on the user interface
    OperationObject,  // the map object on which the touch began
    OperationMap,     // the map: moving it, zooming, tapping the ground
};

// Receives all touches of a scene with a map. Decides what each touch controls, and passes it on to the map's objects
// (SceneObjectGestureMgr) and camera (CameraGestureMgr). Taps on hot spots are handled here.
class FingerMgr : public engine::Component {
public:
    void Created() override;
    void Update() override;

    using Operation = FingerMgrOperation;
    static inline engine::GameEvent<> Event_CloseMoreFeatures;  // the player uses the map, so open menus should close
    static inline engine::GameEvent<Operation, const engine::Gesture&> Event_FingerDown;
    static inline engine::GameEvent<Operation, const engine::Gesture&> Event_FingerUp;
    static inline engine::GameEvent<Operation, const engine::Gesture&> Event_Drag;
    static inline engine::GameEvent<Operation, const engine::Gesture&> Event_Pinch;
    static inline engine::GameEvent<Operation, const engine::Gesture&> Event_LongPress;

    // What the present touch controls. The map editor sets it by itself.
    static Operation GetFingerMgrOperation();
    static void SetFingerMgrOperation(Operation operation);
    static bool Draging();

    // Whether the finger, or a place on the screen, is on the user interface. With `isDragging`, signs over the map do
    // not count.
    static bool ReturnIsTouchOnUGUI(bool isDragging);
    static bool ReturnIsTouchOnUGUI(bool isDragging, engine::Vec2 place);
    // The map object that the gesture hits, or whose tip it hits. May be null.
    static MapObject* ObjectOf(const engine::Gesture& gesture);
    // Whether the player may use the object: all its cells are cured, and the rules of the map allow it.
    static bool JugeObjectStateInGrid(const MapObject& object);

    bool FIELD(disableGesture) = false;

private:
    void OnFingerDown(const engine::Gesture& gesture);
    void OnFingerUp(const engine::Gesture& gesture);
    void OnDrag(const engine::Gesture& gesture);
    void OnPinch(const engine::Gesture& gesture);
    void OnLongPress(const engine::Gesture& gesture);
    Operation Judge(const engine::Gesture& gesture);
    void ScrollAtEdge();

    engine::Vec2 dragPlace;      // where the dragging finger is on the screen
    float furthestFromEdge = 0;  // its largest distance from the nearest edge of the screen in this drag
    float restTime = 0;          // seconds that the dragging finger has rested there since the last scroll
};
