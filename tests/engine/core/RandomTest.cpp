#include "engine/core/Random.h"

using namespace engine;

TEST(Random, StaysWithinItsBoundsAndReachesThem)
{
    Random random(5);
    bool seen[3] = {};
    float highest = 0;
    for (int i = 0; i < 1000; i++) {
        int32_t n = random.Int(-1, 2);
        ASSERT_TRUE(n >= -1 && n < 2);
        seen[n + 1] = true;
        float f = random.Float(2, 3);
        ASSERT_TRUE(f >= 2 && f <= 3);
        highest = std::max(highest, random.InDisc().Length());
    }
    EXPECT_TRUE(seen[0] && seen[1] && seen[2]);
    EXPECT_GT(highest, 0.9f);
    EXPECT_LE(highest, 1.00001f);
    EXPECT_EQ(random.Int(4, 4), 4);
    EXPECT_EQ(random.Int(4, -9), 4);
    EXPECT_LT(random.Int(INT32_MIN, INT32_MAX), INT32_MAX);
}

TEST(Random, GivesQueuedNumbersFirstAndThenItsOwnSeries)
{
    Random random(5), same(5);
    random.Queue({7, 0.25});
    EXPECT_EQ(random.Int(0, 3), 7);
    EXPECT_EQ(random.Float(0, 1), 0.25f);
    EXPECT_EQ(random.Int(0, 1000000), same.Int(0, 1000000));
}
