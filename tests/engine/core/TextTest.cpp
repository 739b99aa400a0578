#include "engine/core/Text.h"

using namespace engine;

TEST(Text, BrokenBytesAreReplaced)
{
    struct Case {
        const char* bytes;
        const char* clean;
    };
    const Case cases[] = {
        {"plain 龙 🐉", "plain 龙 🐉"},
        {"a\xFFz", "a\uFFFDz"},
        {"\xE9\xBE", "\uFFFD"},                            // a character that is cut short
        {"\xE9\xBEz", "\uFFFDz"},                          // the same, with another character after it
        {"\xC0\xAF", "\uFFFD\uFFFD"},                      // a slash, encoded in more bytes than it needs
        {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},            // half of a surrogate pair
        {"\xF4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"},  // beyond the last code point
        {"\x80", "\uFFFD"},
    };
    for (const Case& c : cases) EXPECT_EQ(text::Clean(c.bytes), c.clean);
}

TEST(Text, CountsAndCutsByCharacters)
{
    const char* name = "龙a🐉é";
    EXPECT_EQ(text::Length(name), 4u);
    EXPECT_EQ(text::Substring(name, 1, 2), "a🐉");
    EXPECT_EQ(text::Substring(name, 3), "é");
    EXPECT_EQ(text::Substring(name, 9, 2), "");
    EXPECT_EQ(text::Encode(text::Decode(name)), name);
    EXPECT_EQ(text::LimitBytes("一二三四五六七八", 21), "一二三四五六七");
    EXPECT_EQ(text::LimitBytes("一二三a", 8), "一二a");
    EXPECT_EQ(text::LimitBytes("一", 2), "");
}

TEST(Text, SplitsTrimsAndReplaces)
{
    using Parts = std::vector<std::string>;
    EXPECT_EQ(text::Split("1,,2,", ','), (Parts{"1", "", "2", ""}));
    EXPECT_EQ(text::Split("", ','), Parts{""});
    EXPECT_EQ(text::Trim(" \t a b\r\n"), "a b");
    EXPECT_EQ(text::Trim("  "), "");
    EXPECT_EQ(text::Trim(" \u3000\u3000 a\u3000b \u3000"), "a\u3000b");
    EXPECT_EQ(text::Replace("aXbXX", "X", "--"), "a--b----");
    EXPECT_EQ(text::Replace("abc", "", "--"), "abc");
}

TEST(Text, ReadsWholeNumbersOnly)
{
    EXPECT_EQ(text::ToInt(" -12 "), -12);
    EXPECT_EQ(text::ToInt("+7"), 7);
    for (const char* bad : {"", " ", "1x", "1.5", "+-1", "2147483648"})
        EXPECT_EQ(text::ToInt(bad), std::nullopt) << bad;
    EXPECT_EQ(text::ToInt64("2147483648"), 2147483648);
    EXPECT_EQ(text::ToDouble("-1.5e2"), -150);
    for (const char* bad : {"", "1,5", "inf", "nan", "1e999"}) EXPECT_EQ(text::ToDouble(bad), std::nullopt) << bad;
}
