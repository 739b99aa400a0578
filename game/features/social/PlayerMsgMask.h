#pragma once
#include "engine/Names.h"
#include "engine/ui/Pointer.h"

// Lies over the whole screen behind the bubble of a player: whoever touches it has had enough of that.
class PlayerMsgMask : public Component, public engine::PointerHandler {
public:
    void Bind(Binder& binder) override;
    bool Takes(engine::Pointer::Kind kind) const override { return kind == engine::Pointer::Kind::Down; }
    void OnPointer(const engine::Pointer& pointer) override;
};
