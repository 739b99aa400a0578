#pragma once
#include "engine/Names.h"

// A trial of the animations with which panels appear and disappear: ./play --panel UIAnimationTest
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
    Image* maskColorAndAlpha = nullptr;  // the mask gets the colour of this image
    std::shared_ptr<const Sprite> maskSprite;
    DropDown *easeDropdown = nullptr, *easeDerDropdown = nullptr;
    Toggle *easeToggle = nullptr, *curveToggle = nullptr;  // when both are on, the curve is used
    Curve curve;
};
