#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"

namespace engine {

// Shows a part of something larger, which fingers, the wheel and code can move. Let go in motion it glides on until it
// is touched; pulled over the edge it comes back.
class ScrollView : public Component, public PointerHandler {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;
    void Disabled() override { Stop(); }
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    Node* scrollContent = nullptr;
    bool horizontal = false, vertical = true;
    bool locked = false;  // fingers move nothing

    // From 0 (left, bottom) to 1 (right, top).
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    void Stop() { speed = {}; }
    bool IsHeld() const { return held; }

    // Once for every frame in which the content moved, whoever moved it.
    Event<Vec2> moved;
    Event<> dragBegan;

private:
    Rect ContentRect() const;  // in this node's coordinates
    Vec2 Beyond() const;       // how far the content lies over the edge
    void Move(Vec2 by);

    Vec2 speed, lastPlace;
    Vec2 pulled;        // by fingers, in this frame
    bool held = false;  // a finger is on it
};

}  // namespace engine
