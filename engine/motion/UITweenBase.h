#pragma once
#include <string>
#include <string_view>

#include "engine/core/Math.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Fields.h"

namespace engine {

bool ReadField(std::string_view text, Loop& value);  // by its name
std::string WriteField(Loop value);

// The base of animations that a template adds to a node. They begin whenever the node becomes active, and end when it
// is hidden.
class UITweenBase : public Component {
public:
    float FIELD(duration) = 1;  // seconds of one pass
    Ease FIELD(ease) = Ease::Linear;
    bool FIELD(userCruveEase) = false;  // uses curveEase instead of `ease`
    Curve FIELD(curveEase);
    float FIELD(delay) = 0;
    bool FIELD(randomDelay) = false;  // uses a random delay from randomDelayRange, so that copies do not move in step
    Vec2 FIELD(randomDelayRange);
    int32_t FIELD(loopCount) = -1;
    Loop FIELD(loopType) = Loop::BackAndForth;

protected:
    float ChooseDelay() const;
    void Play(Tween tween, float delay) const;  // gives the tween the delay and the settings for eases and loops
};

}  // namespace engine
