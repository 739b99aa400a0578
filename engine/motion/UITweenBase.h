#pragma once
#include <string>
#include <string_view>

#include "engine/core/Math.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

namespace engine {

bool ReadField(std::string_view text, Loop& value);  // by its name
std::string WriteField(Loop value);

// What a template lets move by itself: it begins whenever its node becomes active, and ends when that is hidden.
class UITweenBase : public Component {
public:
    void Bind(Binder& binder) override;

    float duration = 1;  // of a pass
    Ease ease = Ease::Linear;
    bool userCruveEase = false;  // curveEase instead
    Curve curveEase;
    float delay = 0;
    bool randomDelay = false;  // drawn from this range instead, so that copies are out of step
    Vec2 randomDelayRange;
    int32_t loopCount = -1;
    Loop loopType = Loop::BackAndForth;

protected:
    float DrawDelay() const;
    void Play(Tween tween, float delay) const;  // with all these settings
};

}  // namespace engine
