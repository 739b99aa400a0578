#pragma once
#include <string>
#include <string_view>

#include "engine/core/Random.h"
#include "engine/motion/Curve.h"

namespace engine {

// A number that is chosen anew for each particle. Templates write it as a constant ("2"), as a random number between
// two others ("1..2"), or as a curve over the duration of the emitter ("0:1;1:3").
struct Amount {
    enum class Kind { Constant, Between, Curve };

    Amount(float value = 0) : low(value), high(value) {}

    Kind kind = Kind::Constant;
    float low, high;
    Curve curve;

    // Chooses a number. `time` goes from 0 to 1 over the duration of the emitter.
    float Choose(Random& random, float time) const;
};

bool ReadField(std::string_view text, Amount& value);
std::string WriteField(const Amount& value);

}  // namespace engine
