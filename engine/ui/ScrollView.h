#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Pointer.h"

namespace engine {

// Shows a part of a larger content, which fingers, the wheel and code can move. When the player lets go during a quick
// movement, the content glides on for a while. When it was pulled over the edge, it comes back.
class ScrollView : public Component, public PointerHandler {
public:
    void Created() override;
    void LateUpdate() override;
    void Disabled() override { Stop(); }
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    Node* FIELD(scrollContent);
    bool FIELD(horizontal) = false, FIELD(vertical) = true;
    bool FIELD(locked) = false;  // fingers and the wheel move nothing

    // Which part of the content is visible, from 0 (left, bottom) to 1 (right, top).
    Vec2 Position() const;
    void SetPosition(Vec2 position);
    void Stop() { speed = {}; }
    bool IsGliding() const;               // too fast for the player to aim at a button in it
    bool IsHeld() const { return held; }  // whether a finger is on the view

    // Raised once in every frame in which the content has moved, whatever has moved it.
    Event<Vec2> moved;
    Event<> dragBegan;  // also raised by each turn of the wheel

private:
    Rect ContentRect() const;  // in this node's coordinates
    Vec2 Beyond() const;       // how far the content was pulled over the edge
    void Move(Vec2 by);

    Vec2 speed, lastPlace;
    Vec2 pulled;  // how far fingers moved the content in this frame
    bool held = false;
};

}  // namespace engine
