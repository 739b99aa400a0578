#pragma once
#include "engine/Names.h"

// Tries what a tap gives, and lists the draws behind it; the same seed gives the same again:
// ./play --panel CollectionTest
class CollectionTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void RandText();

    InputField *rowInput = nullptr, *seedInput = nullptr;
    Button* drawButton = nullptr;
    Label* resultText = nullptr;
};
