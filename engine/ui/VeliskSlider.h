#pragma once
#include "engine/core/Event.h"
#include "engine/motion/EaseUtil.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/ScrollDirection.h"

namespace engine {

class Image;

// The bar that the whole interface uses for progress, currencies and countdowns. It shows its value as the filled part
// of a picture. With `isDynamic` it moves to a new value by itself. Values above 1 count full bars: 2.3 fills two bars,
// and then the third one to 0.3.
class VeliskSlider : public Component, public PointerHandler {
public:
    // How long the bar takes to move to a new value. AllAnimationTime: totalTime for the way from 0 to 1, and less for
    // a shorter way. OnceAnimationTime: always totalTime.
    enum class TimeType { AllAnimationTime, OnceAnimationTime };

    void Created() override;
    void Update() override;
    bool Takes(Pointer::Kind kind) const override;
    void OnPointer(const Pointer& pointer) override;

    float Value() const { return value; }  // the value that was set, which the bar may not have reached yet
    void SetValue(float value);
    // For values up to 1. An earlier SetValue still raises Event_OnAnimationCompleted.
    void SetValueWithOutAnimation(float value);
    float GetCurrentValue() const { return currentValue; }  // the value that the bar shows now
    void Pause() { isPlaying = false; }
    void Play() { isPlaying = true; }

    // The direction in which the filling grows. SetDirection also changes the size of the bar: 300 x 40 for a
    // horizontal bar, 40 x 300 for a vertical one.
    ScrollDirection Direction() const { return direction; }
    void SetDirection(ScrollDirection direction);
    void SetForegroundSize(float percent);

    Event<> Event_OnAnimationCompleted;
    Event<float> Event_OnValueChanged;   // the value of an interactive bar was set
    Event<float> Event_OnValueReachMax;  // the value passes a whole number on its way to a new one

    EaseType FIELD(easeType) = EaseType::Liner;
    TimeType FIELD(timeType) = TimeType::AllAnimationTime;
    float FIELD(totalTime) = 1;
    bool FIELD(isInteraction) = false;  // the player can set the value by touching the bar
    bool FIELD(isDynamic) = false;      // the bar moves to a new value instead of jumping there
    Color FIELD(fillColor) = Color::Hex(0x8CE84E);

    // The template gives foreArea and foreground, or neither for a bar with the usual look.
    Node* FIELD(foreArea);  // the area that the filling covers at 1
    Image* FIELD(foreground);
    Image* FIELD(handleImage);  // moves with the end of the filling

private:
    static float LimitPercent(float percent);
    void MakeLook();
    void CalculateAnimationTime();
    void OnAnimationCompleted();

    float FIELD(value) = 0, currentValue = 0, lastValue = 0;
    float timer = 0, animationTime = 0;
    ScrollDirection FIELD(direction) = ScrollDirection::LeftToRight;
    bool isPlaying = false;
};

}  // namespace engine
