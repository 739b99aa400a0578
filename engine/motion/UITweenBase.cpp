#include "engine/motion/UITweenBase.h"

#include "engine/core/Random.h"

namespace engine {

static constexpr std::string_view loopNames[] = {"Restart", "BackAndForth", "Incremental"};

bool ReadField(std::string_view text, Loop& value)
{
    const auto at = std::find(std::begin(loopNames), std::end(loopNames), text);
    if (at == std::end(loopNames)) return false;
    value = Loop(at - std::begin(loopNames));
    return true;
}

std::string WriteField(Loop value) { return std::string(loopNames[size_t(value)]); }

COMPONENT(UITweenBase)

float UITweenBase::ChooseDelay() const
{
    return randomDelay ? Random::Shared().Float(randomDelayRange.x, randomDelayRange.y) : delay;
}

void UITweenBase::Play(Tween tween, float delay) const
{
    tween.Delay(delay).Loops(loopCount, loopType);
    if (userCruveEase) {
        tween.Ease(curveEase);
    } else {
        tween.Ease(ease);
    }
}

}  // namespace engine
