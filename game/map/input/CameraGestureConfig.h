#pragma once
#include "game/ui/UIBase.h"

// For developers: tunes by hand how the map's camera answers to fingers. Control and K open it in debug builds.
class CameraGestureConfig : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    void SetOrthographic();

private:
    void WriteCaption(size_t setting, float value);

    std::vector<VeliskSlider*> sliders;
    std::vector<Label*> captions;
    Button* closeButton = nullptr;
};
