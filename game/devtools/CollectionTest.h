#pragma once
#include "engine/Names.h"

// Tries what a tap gives, and lists the draws behind it; the same seed gives the same again. What the patterns for
// colours and for links find in a text stands in the log. ./play --panel CollectionTest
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
