#pragma once
#include "game/ui/UIBase.h"

// A panel for developers, with sliders for how the map's camera reacts to fingers. Ctrl+K opens it while debugging is
// enabled (GameConfig::DebugEnabled).
class CameraGestureConfig : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    void SetOrthographic();

private:
    void WriteCaption(size_t setting, float value);

    std::vector<VeliskSlider*> FIELD(sliders);
    std::vector<Label*> FIELD(captions);
};
