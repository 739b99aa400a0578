#pragma once
#include <string>
#include <string_view>

#include "engine/core/Random.h"
#include "engine/motion/Curve.h"

namespace engine {

// A number that is drawn anew for each particle: always the same ("2"), between two ("1..2"), or by how far the system
// is with its own time ("0:1;1:3").
struct Amount {
    enum class Kind { Constant, Between, Curve };

    Amount(float value = 0) : low(value), high(value) {}

    Kind kind = Kind::Constant;
    float low, high;
    Curve curve;

    float Draw(Random& random, float time) const;
};

bool ReadField(std::string_view text, Amount& value);
std::string WriteField(const Amount& value);

}  // namespace engine
