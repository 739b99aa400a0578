#pragma once
#include "engine/Names.h"

// Looks up in each frame what lies below the pointer, to try what that costs. The result is not used.
// ./play --panel ceshitrigger
class ceshitrigger : public Component {
public:
    void Bind(Binder& binder) override;
    void Update() override;
};
