#pragma once
#include "engine/Names.h"

// A trial of raids without an island: opens their lobby, and plays the animation for a change from one number of
// trophies to another. The lobby then uses the new number. ./play --panel PlunderTest
class PlunderTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Started() override;

private:
    InputField *before = nullptr, *now = nullptr;
    Button* changeButton = nullptr;
};
