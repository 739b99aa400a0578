#pragma once
#include "engine/Names.h"

// A trial of what a tap on an object gives, with a list of the random numbers that were drawn for it. The same seed
// gives the same result. The log shows what the patterns for colours and links find in a text. ./play --panel
// CollectionTest
class CollectionTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    static void FindTags(const std::string& text);
    void RandText();

    InputField *rowInput = nullptr, *seedInput = nullptr, *tagInput = nullptr;
    Button* drawButton = nullptr;
    Label* resultText = nullptr;
};
