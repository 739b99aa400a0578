#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// Easing functions for numbers and bars that are animated to a new value. Templates write them with the names of Ease:
// easeType=OutQuad.
enum class EaseType : int32_t {
    Liner,
    EaseInQuad,
    EaseOutQuad,
    EaseInOutQuad,
    EaseInCubic,
    EaseOutCubic,
    EaseInOutCubic,
    EaseInQuart,
    EaseOutQuart,
    EaseInOutQuart,
    EaseInQuint,
    EaseOutQuint,
    EaseInOutQuint,
    EaseInSine,
    EaseOutSine,
    EaseInOutSine,
    EaseInExpo,
    EaseOutExpo,
    EaseInOutExpo,
    EaseInCirc,
    EaseOutCirc,
    EaseInOutCirc,
};

class EaseUtil {
public:
    // The value at currentTime of a change from beginValue to beginValue + changeValue.
    static float EasingMethod(float currentTime, float beginValue, float changeValue, float duration,
                              EaseType easeType);
};

bool ReadField(std::string_view text, EaseType& value);
std::string WriteField(EaseType value);

}  // namespace engine
