#include "engine/core/Numbers.h"

#include <cmath>

using namespace engine;

TEST(Numbers, RoundHalvesToEven)
{
    EXPECT_EQ(RoundEven(0.125, 2), 0.12);
    EXPECT_EQ(RoundEven(0.375, 2), 0.38);
    EXPECT_EQ(RoundEven(-2.5), -2);
    EXPECT_EQ(RoundEven(1e300, 10), 1e300);
    EXPECT_EQ(RoundToInt(3.5), 4);
    EXPECT_EQ(RoundToInt(4.5), 4);
}

TEST(Numbers, CutTowardZeroAndStayInRange)
{
    EXPECT_EQ(Trunc32(-2.9), -2);
    EXPECT_EQ(Trunc32(3e9), INT32_MAX);
    EXPECT_EQ(Trunc32(-3e9), INT32_MIN);
    EXPECT_EQ(Trunc32(NAN), 0);
    EXPECT_EQ(Trunc64(1e19), INT64_MAX);
    EXPECT_EQ(Trunc64(-INFINITY), INT64_MIN);
    EXPECT_EQ(Trunc64(3e9), 3000000000);
    EXPECT_EQ(Low32(0x1'FFFF'FFFE), -2);
}
