#include "game/ui/EventTriggerListener.h"

using engine::Pointer;

COMPONENT(EventTriggerListener)

EventTriggerListener* EventTriggerListener::Get(Node* node) { return node->GetOrAdd<EventTriggerListener>(); }

void EventTriggerListener::Des(Node* node)
{
    if (auto* listener = node->Get<EventTriggerListener>()) node->Remove(listener);
}

const Event<Node*>* EventTriggerListener::EventOf(Pointer::Kind kind) const
{
    // In the order of Pointer::Kind. Drag has an event of another type, and Wheel has none.
    const Event<Node*>* all[] = {&onDown,   &onUp,        &onClick, &onEnter,   &onExit,
                                 &onSelect, &onBeginDrag, nullptr,  &onEndDrag, nullptr};
    return all[size_t(kind)];
}

bool EventTriggerListener::Takes(Pointer::Kind kind) const
{
    if (kind == Pointer::Kind::Click && openPass) return true;
    // With a handler for any part of a drag, the listener has to take the whole drag.
    if (kind == Pointer::Kind::BeginDrag || kind == Pointer::Kind::Drag || kind == Pointer::Kind::EndDrag) {
        return !onBeginDrag.Empty() || !onDrag.Empty() || !onEndDrag.Empty();
    }
    const Event<Node*>* event = EventOf(kind);
    return event && !event->Empty();
}

void EventTriggerListener::OnPointer(const Pointer& pointer)
{
    bool passes = openPass && pointer.kind == Pointer::Kind::Click;
    if (pointer.kind == Pointer::Kind::Drag) onDrag.Raise(node, pointer);
    if (const Event<Node*>* event = EventOf(pointer.kind)) event->Raise(node);
    if (passes) engine::Pointers::PassThrough(pointer);
}
