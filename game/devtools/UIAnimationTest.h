#pragma once
#include "engine/Names.h"

// Tries how panels come and go: ./play --panel UIAnimationTest
class UIAnimationTest : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void OnAppearButtonClick();
    void OnHideButtonClick();

    Node* tagertPanel = nullptr;
    Button *appearButton = nullptr, *hideButton = nullptr;
    InputField *delayInputField = nullptr, *animationTimeInputField = nullptr, *easeInputField = nullptr;
    Image* maskColorAndAlpha = nullptr;  // its colour is the mask's
    DropDown* easeDerDropdown = nullptr;
};
