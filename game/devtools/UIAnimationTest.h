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
    InputField *delayInputField = nullptr, *animationTimeInputField = nullptr;
    Image* maskColorAndAlpha = nullptr;  // its colour is the mask's
    std::shared_ptr<const Sprite> maskSprite;
    DropDown *easeDropdown = nullptr, *easeDerDropdown = nullptr;
    Toggle *easeToggle = nullptr, *curveToggle = nullptr;  // the curve goes before the ease
    Curve curve;
};
