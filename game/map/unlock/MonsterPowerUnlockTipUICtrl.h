#pragma once
#include "game/ui/UIBase.h"

// Explains which land more dragons open. It is shown with the MapUnlockData of the area.
class MonsterPowerUnlockTipUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow(std::any parameter) override;

private:
    Node* animRoot = nullptr;
    Label *titleText = nullptr, *desText1 = nullptr, *desText2 = nullptr, *sliderText = nullptr;
    engine::VeliskSlider* sliderValueImage = nullptr;
    Button* closeButton = nullptr;
};
