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

// Which part of a change is done when a part of its time has passed, both from 0 to 1. Back and Elastic go below 0 or
// above 1 on the way.
double Eased(Ease ease, double time);

// All names in the order of their values.
std::span<const std::string_view> EaseNames();

bool ReadField(std::string_view text, Ease& value);  // by its name
std::string WriteField(Ease value);

}  // namespace engine
