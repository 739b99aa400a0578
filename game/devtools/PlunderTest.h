#pragma once
#include "engine/Names.h"

// Opens the lobby of raids without an island: ./play --panel PlunderTest
class PlunderTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Started() override;
};
