#pragma once
#include <cstdint>

namespace engine {

// Halves go to the even neighbour.
double RoundEven(double value, int places = 0);
int32_t RoundToInt(double value);

// Toward zero. What does not fit gives the nearest number that does, and NaN gives 0.
int32_t Trunc32(double value);
int64_t Trunc64(double value);

inline int32_t Low32(int64_t value) { return int32_t(uint32_t(uint64_t(value))); }

}  // namespace engine
