#pragma once
#include "engine/motion/EaseUtil.h"
#include "engine/Names.h"

// A number that counts up or down to its new value.
class DynamicNumber : public Component {
public:
    void Bind(Binder& binder) override;
    void Update() override;

    float Value() const { return value; }  // where it is going
    void SetValue(float value);
    void Pause() { isPlaying = false; }
    void Play() { isPlaying = true; }

    Event<float> Event_OnAnimationCompleted;

    Label* numberText = nullptr;
    float totalTime = 1;
    bool isDynamic = false;  // off: it jumps
    engine::EaseType easeType = engine::EaseType::Liner;

private:
    float value = 0, currentNumber = 0, lastNumber = 0;
    float timer = 0;
    bool isPlaying = false;
};
