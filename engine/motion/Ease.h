#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <string_view>

namespace engine {

// Easing functions. In starts slowly, Out ends slowly; Back and Elastic overshoot.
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

// The progress of a change at a given time, both from 0 to 1. With Back and Elastic the progress also goes below 0 or
// above 1.
double Eased(Ease ease, double time);

// All names in the order of their values.
std::span<const std::string_view> EaseNames();

bool ReadField(std::string_view text, Ease& value);  // by its name
std::string WriteField(Ease value);

}  // namespace engine
