#pragma once
#include "engine/Names.h"

// Tries raids without the island before them: opens their lobby. ./play --panel PlunderTest
class PlunderTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Started() override;
};
