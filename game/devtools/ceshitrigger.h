#pragma once
#include "engine/Names.h"

// Tries what it costs to ask in each frame what lies below the pointer. The answer is dropped.
// ./play --panel ceshitrigger
class ceshitrigger : public Component {
public:
    void Bind(Binder& binder) override;
    void Update() override;
};
