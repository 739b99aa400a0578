#pragma once
#include "engine/Names.h"

// How long a challenge still takes. A tap offers more time.
class CountdownObject : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshValueWithoutAnimation();
    void PlayFlyInAnimationFromUIElement(const Image& from, int32_t count);  // time that was bought

    Event<> Event_OnClick;

    Button* button = nullptr;
    Image* icon = nullptr;
    Label* timeText = nullptr;
    VeliskSlider* sliderValue = nullptr;

private:
    void Refresh();
};
