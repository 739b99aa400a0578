#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace engine {

// How a change is spread over its time. In starts gently, Out ends gently; Back and Elastic pass beyond the end.
enum class Ease : uint8_t {
    Linear,
    InSine,
    OutSine,
    InOutSine,
    InQuad,
    OutQuad,
    InOutQuad,
    InCubic,
    OutCubic,
    InOutCubic,
    InQuart,
    OutQuart,
    InOutQuart,
    InQuint,
    OutQuint,
    InOutQuint,
    InExpo,
    OutExpo,
    InOutExpo,
    InCirc,
    OutCirc,
    InOutCirc,
    InBack,
    OutBack,
    InOutBack,
    InElastic,
    OutElastic,
    InOutElastic,
};

// The part of the change that is done when this part of the time has passed; exactly 0 at 0 and 1 at 1.
double Eased(Ease ease, double time);

// All names in the order of their values.
std::span<const std::string_view> EaseNames();

bool ReadField(std::string_view text, Ease& value);  // by its name
std::string WriteField(Ease value);

}  // namespace engine
