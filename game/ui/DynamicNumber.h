#pragma once
#include "engine/motion/EaseUtil.h"
#include "engine/Names.h"

// A number that counts up or down to its new value.
class DynamicNumber : public Component {
public:
    void Update() override;

    float Value() const { return value; }  // the final value, even while the number still counts towards it
    void SetValue(float value);
    void Pause() { isPlaying = false; }
    void Play() { isPlaying = true; }

    Label* FIELD(numberText);
    float FIELD(totalTime) = 1;
    bool FIELD(isDynamic) = false;  // false: a new value is shown at once
    engine::EaseType FIELD(easeType) = engine::EaseType::Liner;

private:
    float value = 0, currentNumber = 0;
    float lastNumber = 0;  // the number at which counting began
    float timer = 0;
    bool isPlaying = false;
};
