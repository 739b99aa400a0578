#pragma once
#include <cstdint>

namespace engine {

// Round to the nearest number, halves to the even one: 2.5 gives 2. `places` counts the decimal places that stay.
double RoundEven(double value, int places = 0);
int32_t RoundToInt(double value);

// Round toward zero. A value out of range gives the nearest number that fits, and NaN gives 0.
int32_t Trunc32(double value);
int64_t Trunc64(double value);

inline int32_t Low32(int64_t value) { return int32_t(uint32_t(uint64_t(value))); }

}  // namespace engine
