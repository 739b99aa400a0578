#include "engine/core/Numbers.h"

#include <cmath>
#include <limits>

namespace engine {
namespace {

template <class T>
T Truncated(double value)
{
    if (std::isnan(value)) return 0;
    // A double cannot hold the largest int64_t and rounds it up, so a value equal to the result is already too large.
    if (value >= double(std::numeric_limits<T>::max())) return std::numeric_limits<T>::max();
    if (value <= double(std::numeric_limits<T>::min())) return std::numeric_limits<T>::min();
    return T(value);
}

}  // namespace

double RoundEven(double value, int places)
{
    double unit = std::pow(10.0, places);
    double rounded = std::nearbyint(value * unit) / unit;
    return std::isfinite(rounded) ? rounded : value;
}

int32_t RoundToInt(double value) { return Trunc32(std::nearbyint(value)); }

int32_t Trunc32(double value) { return Truncated<int32_t>(value); }
int64_t Trunc64(double value) { return Truncated<int64_t>(value); }

}  // namespace engine
