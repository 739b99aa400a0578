#include "game/ui/DynamicNumber.h"

#include "engine/core/Numbers.h"

COMPONENT(DynamicNumber)

void DynamicNumber::SetValue(float to)
{
    value = to;
    if (isDynamic) {
        lastNumber = currentNumber;
        timer = 0;
        isPlaying = true;
    } else {
        currentNumber = to;
        numberText->SetText(engine::ToText(to));
    }
}

void DynamicNumber::Update()
{
    if (!isPlaying) return;
    timer += Time::Delta();
    if (timer < totalTime) {
        // While it counts, it shows whole numbers only, even if the final value has a fraction.
        currentNumber =
            std::trunc(engine::EaseUtil::EasingMethod(timer, lastNumber, value - lastNumber, totalTime, easeType));
        numberText->SetText(engine::ToText(engine::Trunc64(currentNumber)));
        return;
    }
    isPlaying = false;
    currentNumber = value;
    numberText->SetText(engine::ToText(value));
}
