#pragma once
#include "game/map/unlock/AreaOffer.h"

// The panel of a high-end area. Shows the land under its clouds and what opens the area: a total of spent gems, a
// certain purchase, or any purchase.
class AdvancedAreaUnlockTipUICtrl : public AreaOffer {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnHide() override;

    void InitData(const MapUnlockData& area) override;

private:
    void ShowSpentGems();
    void SetupPreviewSliderAnimation();
    void StopPreviewSliderAnimation();
    Routine ResumePreviewSliderAnimation();
    void OnTreePreviewSliderValueChanged(float value);
    void OnBuyButtonClick();

    const MapUnlockData* data = nullptr;
    Tween previewSliderTween;
    RoutineHandle pause;

    Node *gemSliderGroup = nullptr, *vipExpGroup = nullptr;
    Label *titleText = nullptr, *desText = nullptr, *sliderText = nullptr, *buyButtonText = nullptr,
          *vipExpText = nullptr;
    Image *terrainPreviewImage = nullptr, *treePreviewImage = nullptr, *objectPreviewImage = nullptr;
    engine::VeliskSlider *sliderValue = nullptr, *treePreviewSlider = nullptr;
    Button* buyButton = nullptr;
};
