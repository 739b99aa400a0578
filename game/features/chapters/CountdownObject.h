#pragma once
#include "engine/Names.h"

// Shows how much time is left in a challenge. A tap offers more time.
class CountdownObject : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshValueWithoutAnimation();
    // Bought time flies in from the picture `from`.
    void PlayFlyInAnimationFromUIElement(const Image& from, int32_t count);

    Event<> Event_OnClick;

    Button* button = nullptr;
    Image* icon = nullptr;
    Label* timeText = nullptr;
    VeliskSlider* sliderValue = nullptr;

private:
    void Refresh();
};
