#pragma once
#include "engine/scene/Component.h"

// Hears from the device's system how the player's sign-in with an outside platform has ended. Then LoginUIModel logs in
// with the account or links it, or the profile takes over its picture.
class OutsideSignIn : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;
};
