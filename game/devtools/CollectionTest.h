#pragma once
#include "engine/Names.h"

// Logs what a pattern for colours finds in a text, and the random numbers that a tap on an object draws. They are the
// same each time. ./play --panel CollectionTest
class CollectionTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Started() override;

private:
    void RandText();  // draws what taps on a carrot give, and logs the random numbers

    Button* drawButton = nullptr;
};
