#pragma once
#include <string>

#include "engine/core/Event.h"
#include "engine/input/Gestures.h"
#include "engine/scene/Component.h"

class MapObject;

// What a touch drives, from the finger's going down until it is up again.
enum class FingerMgrOperation {
    None,             // nothing: it is on the user interface
    OperationObject,  // the map object on which it began
    OperationMap,     // the map: moving it, zooming, tapping the ground
};

// Where all touches of a map scene arrive. It decides what each one drives and passes it on to the map's objects and
// its camera. The hot spots of the island, which behave like buttons, it serves itself.
class FingerMgr : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
    void Update() override;

    using Operation = FingerMgrOperation;
    static engine::Event<>& Event_CloseMoreFeatures();  // the map is in use: unfolded menus give way
    static engine::Event<Operation, const engine::Gesture&>& Event_FingerDown();
    static engine::Event<Operation, const engine::Gesture&>& Event_FingerUp();
    static engine::Event<Operation, const engine::Gesture&>& Event_Drag();
    static engine::Event<Operation, const engine::Gesture&>& Event_Pinch();
    static engine::Event<Operation, const engine::Gesture&>& Event_LongPress();

    // Editors set it themselves.
    static Operation GetFingerMgrOperation();
    static void SetFingerMgrOperation(Operation operation);
    static bool Draging();

    static bool ReturnIsTouchOnUGUI(bool isDragging);
    // Whether an object may be touched where it stands.
    static bool JugeObjectStateInGrid(const MapObject& object);

    bool disableGesture = false;

private:
    void OnFingerDown(const engine::Gesture& gesture);
    void OnFingerUp(const engine::Gesture& gesture);
    void OnDrag(const engine::Gesture& gesture);
    void OnPinch(const engine::Gesture& gesture);
    void OnLongPress(const engine::Gesture& gesture);
    Operation Judge(const engine::Gesture& gesture);

    engine::Vec2 dragPlace;  // where the finger that drags is, and for how long it has rested there
    float restTime = 0;
};
