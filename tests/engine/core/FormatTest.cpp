#include "engine/core/Format.h"

using namespace engine;

TEST(Format, WritesNumbersByTheirPattern)
{
    struct Case {
        Argument value;
        const char* pattern;
        const char* text;
    };
    const Case cases[] = {
        // without a pattern: as many digits as the type is precise to, never an exponent
        {0.1f + 0.2f, "", "0.3"},
        {0.1 + 0.2, "", "0.3"},
        {1.0f / 3, "", "0.3333333"},
        {1.0 / 3, "", "0.333333333333333"},
        {16777216.0f, "", "16777220"},
        {1e20, "", "100000000000000000000"},
        {1e-7f, "", "0.0000001"},
        {-0.0f, "", "0"},
        {1200.0f, "", "1200"},
        {INT64_MIN, "", "-9223372036854775808"},
        {UINT64_MAX, "", "18446744073709551615"},
        {true, "", "True"},
        // whole numbers
        {5, "D2", "05"},
        {-5, "D2", "-05"},
        {123, "D2", "123"},
        {7, "D04", "0007"},
        {5, "00", "05"},
        {255, "X", "FF"},
        {0x1A2B, "X8", "00001A2B"},
        {-1, "X", "FFFFFFFF"},
        {uint8_t(200), "x4", "00c8"},
        // Decimal places: halves are rounded away from zero. The digits as written count, so 1.005 becomes 1.01,
        // although the stored number is slightly smaller.
        {1.25f, "f1", "1.3"},
        {-1.25, "f1", "-1.3"},
        {1.005, "F2", "1.01"},
        {0.05f, "f1", "0.1"},
        {0.04f, "f1", "0.0"},
        {-0.04f, "f1", "0.0"},
        {0.5f, "f0", "1"},
        {0.004f, "f0", "0"},
        {9.96f, "f1", "10.0"},
        {99.5f, "00", "100"},
        {3, "f2", "3.00"},
        {2.0f, "0.0", "2.0"},
        {12.5f, "#0.00", "12.50"},
        {0.5f, "#0.00", "0.50"},
        {0.5f, ".00", ".50"},
        {12.345f, "0.##", "12.35"},
        {12.0f, "0.##", "12"},
        // patterns that are unknown or do not suit the value are ignored
        {12.5f, "N3", "12.5"},
        {"text", "D2", "text"},
    };
    for (const Case& c : cases) EXPECT_EQ(ToText(c.value, c.pattern), c.text) << c.pattern;
}

TEST(Format, LeavesPlaceholdersThatItCannotFill)
{
    EXPECT_EQ(Format("{0}:{1:D2}", 5, 7), "5:07");
    EXPECT_EQ(Format("{1} and {0} and {1}", "a", std::string("b")), "b and a and b");
    EXPECT_EQ(Format("{0} of {2}", 1), "1 of {2}");
    EXPECT_EQ(Format("{0:?} {a} { {0} } {", 1), "{0:?} {a} { 1 } {");
    EXPECT_EQ(Format("{{\"id\":\"{0}\"}}", 3), "{\"id\":\"3\"}");
    EXPECT_EQ(Format("<color=#{0:X6}>{1}</color>", 0xFFAA, "好"), "<color=#00FFAA>好</color>");
}
