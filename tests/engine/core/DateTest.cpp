#include "engine/core/Date.h"

using namespace engine;

TEST(Date, IsWrittenAndReadByAnyPattern)
{
    constexpr int64_t moment = 1709622489045;  // 2024-03-05 07:08:09.045 UTC
    struct Case {
        const char* pattern;
        int32_t zone;
        const char* text;
        int64_t lost;  // milliseconds that the pattern leaves out
    };
    const Case cases[] = {
        {"yyyy-MM-dd HH:mm:ss.fff", 0, "2024-03-05 07:08:09.045", 0},
        {"yyyy-MM-dd HH:mm:ss.fff", 8 * 60, "2024-03-05 15:08:09.045", 0},
        {"MM/dd/yyyy HH:mm:ss", -8 * 60, "03/04/2024 23:08:09", 45},
        {"yyyyMMddHHssmm", 0, "20240305070908", 45},
        {"ss.mm H, d.M.yyyy", 330, "09.38 12, 5.3.2024", 45},
        {"yyyy年M月d日", 0, "2024年3月5日", ((7 * 60 + 8) * 60 + 9) * 1000 + 45},
    };
    for (const Case& c : cases) {
        std::string text = FormatDate(c.pattern, moment, c.zone);
        EXPECT_EQ(text, c.text);
        EXPECT_EQ(ReadDate(c.pattern, text, c.zone), moment - c.lost) << text;
    }
}

TEST(Date, RefusesTextsThatAreNoDates)
{
    for (const char* bad : {"", "2023-02-29", "2024-13-01", "2024-00-01", "24-01-01", "2024-01-01 ", "2024/01/01"}) {
        EXPECT_EQ(ReadDate("yyyy-MM-dd", bad), std::nullopt) << bad;
    }
}

TEST(Date, FieldsMayBeOutOfRange)
{
    Date lastOfFebruary{.year = 2024, .month = 3, .day = 0};
    EXPECT_EQ(FormatDate("yyyyMMdd", MillisecondsOf(lastOfFebruary)), "20240229");
    Date nextYear{.year = 2023, .month = 14, .day = 1, .hour = 25};
    EXPECT_EQ(FormatDate("yyyyMMdd HH", MillisecondsOf(nextYear)), "20240202 01");
}

TEST(Date, TellsTheDayOfTheWeekAndStaysWithinWritableYears)
{
    EXPECT_EQ(DateOf(0).weekday, 4);
    EXPECT_EQ(DateOf(-1).weekday, 3);
    EXPECT_EQ(DateOf(-1).millisecond, 999);
    EXPECT_EQ(DateOf(INT64_MAX, 60).year, 9999);
    EXPECT_EQ(DateOf(INT64_MIN, -60).year, 1);
}
