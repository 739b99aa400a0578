#pragma once
#include <cstdint>

// Noon of a day without festivals. Each test begins on this day, in UTC. It is in 2055, so that tests fail when a
// moment is kept in 32 bits, which end in January 2038.
constexpr int64_t quietDay = 2685009600000;
