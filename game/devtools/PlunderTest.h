#pragma once
#include "engine/Names.h"

// Tries raids without the island before them: opens their lobby, and shows how any number of trophies turns into any
// other. The lobby knows the new one from then on, so its page about the grades does, too. ./play --panel PlunderTest
class PlunderTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Started() override;

private:
    InputField *before = nullptr, *now = nullptr;
    Button* changeButton = nullptr;
};
