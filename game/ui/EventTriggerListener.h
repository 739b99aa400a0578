#pragma once
#include "engine/Names.h"
#include "engine/ui/Pointer.h"

// Tells code what fingers do to a picture that is no button:
//     EventTriggerListener::Get(icon)->onDown.Add(this, [this](Node*) { ShowDetails(); });
// It takes only what somebody listens to; the rest goes to the nodes above, so a list still scrolls.
class EventTriggerListener : public Component, public engine::PointerHandler {
public:
    static EventTriggerListener* Get(Node* node);  // added when it has none
    static void Des(Node* node);

    void Bind(Binder& binder) override;
    bool Takes(engine::Pointer::Kind kind) const override;
    void OnPointer(const engine::Pointer& pointer) override;

    Event<Node*> onClick, onDown, onUp, onEnter, onExit, onSelect;
    Event<Node*, const engine::Pointer&> onDrag;
    Event<Node*> onBeginDrag, onEndDrag;

    bool openPass = false;  // a click also reaches everything that lies below

private:
    const Event<Node*>* EventOf(engine::Pointer::Kind kind) const;
};
