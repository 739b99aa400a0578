#pragma once
#include "engine/Names.h"
#include "engine/ui/Pointer.h"

// Raises events when the player touches a node that is no button:
//     EventTriggerListener::Get(icon)->onDown.Add(this, [this](Node*) { ShowDetails(); });
// It takes only the touches for which it has handlers. The others go to the parent nodes, so a list still scrolls.
class EventTriggerListener : public Component, public engine::PointerHandler {
public:
    static EventTriggerListener* Get(Node* node);  // the node's listener; adds one if there is none
    static void Des(Node* node);                   // removes the node's listener

    bool Takes(engine::Pointer::Kind kind) const override;
    void OnPointer(const engine::Pointer& pointer) override;

    Event<Node*> onClick, onDown, onUp, onEnter, onExit, onSelect;
    Event<Node*, const engine::Pointer&> onDrag;
    Event<Node*> onBeginDrag, onEndDrag;

    bool FIELD(openPass) = false;  // a click also reaches everything that lies below

private:
    const Event<Node*>* EventOf(engine::Pointer::Kind kind) const;
};
