#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// The eases of numbers and bars that move to a new value by themselves. Templates write them with the names of Ease:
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
    // The value at a moment of a change that begins at beginValue and adds changeValue within the duration.
    static float EasingMethod(float currentTime, float beginValue, float changeValue, float duration,
                              EaseType easeType);
};

bool ReadField(std::string_view text, EaseType& value);
std::string WriteField(EaseType value);

}  // namespace engine
