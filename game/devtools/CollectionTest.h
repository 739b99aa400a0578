#pragma once
#include "engine/Names.h"

// Tries what a tap gives, and lists the draws behind it; the same seed gives the same again. What the pattern for
// colours finds in a text stands in the log. ./play --panel CollectionTest
class CollectionTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    static void FindColours(const std::string& text);
    void RandText();

    InputField *rowInput = nullptr, *seedInput = nullptr;
    Button* drawButton = nullptr;
    Label* resultText = nullptr;
};
