#pragma once
#include "engine/core/Event.h"
#include "engine/motion/EaseUtil.h"
#include "engine/scene/Component.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollDirection.h"

namespace engine {

class Image;

// The bar of the whole interface: progress, currencies, countdowns. It shows its value as the filled part of a picture
// and, when dynamic, moves to a new one by itself, so that who gives it the time and the end need not look after it.
// Values beyond 1 count full bars: at 2.3 the third one shows 0.3.
class VeliskSlider : public Component, public PointerHandler {
public:
    // How long a run takes: totalTime from 0 to 1 and its part for a shorter way, or totalTime whatever the way.
    enum class TimeType { AllAnimationTime, OnceAnimationTime };

    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    float Value() const { return value; }  // where it is going
    void SetValue(float value);
    void SetValueWithOutAnimation(float value);             // a run under way goes on
    float GetCurrentValue() const { return currentValue; }  // what it shows
    void Pause() { isPlaying = false; }
    void Play() { isPlaying = true; }

    // Where the filling grows to. A change gives the bar the size that is usual for that way.
    ScrollDirection Direction() const { return direction; }
    void SetDirection(ScrollDirection direction);
    void SetForegroundSize(float percent);

    Event<> Event_OnAnimationCompleted;
    Event<float> Event_OnValueChanged;   // the value of an interactive bar was set
    Event<float> Event_OnValueReachMax;  // a run has passed a full bar

    EaseType easeType = EaseType::Liner;
    TimeType timeType = TimeType::AllAnimationTime;
    float totalTime = 1;
    bool isInteraction = false;  // a finger sets the value
    bool isDynamic = false;      // a new value is approached, not jumped to
    Color fillColor = Color::Hex(0x8CE84E);

    // A template gives the first two or none: then the bar has the look of all bars.
    Node* foreArea = nullptr;  // what is filled at 1
    Image* foreground = nullptr;
    Image* handleImage = nullptr;  // rides on the filling's end

private:
    static float LimitPercent(float percent);
    void MakeLook();
    void CalculateAnimationTime();
    void OnAnimationCompleted();

    float value = 0, currentValue = 0, lastValue = 0;
    float timer = 0, animationTime = 0;
    ScrollDirection direction = ScrollDirection::LeftToRight;
    bool isPlaying = false;
};

}  // namespace engine
