#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// Formats times and large numbers, and filters what players type.
class SharedTexts {
public:
    // Times, each in the style of the panels that show it.
    static std::string GetMajorTimeStr(int32_t seconds);  // the two largest units: "2 d 5 h"
    static std::string GetTimeStr(double seconds);        // 59:59, 01:00:00; from a day on "2 d"
    static std::string GetBlackTimeStr(int32_t seconds) { return GetTimeStr(seconds); }
    static std::string GetShieldTimeStr(double seconds);   // as a clock, up to 999 hours
    static std::string GetPlunderTimeStr(double seconds);  // how long ago a raid was: "2 d ago"

    static std::string IntToString(float count);  // 999, 1.5K, 2M
    static std::string Percent(double share);     // 12.5% for 0.125; up to four decimals

    // Filters for input fields. They return the letter, or 0 to refuse it.
    static char32_t OnValidateInput(const std::string& text, size_t place, char32_t letter);
    static char32_t OnChatValidateInput(const std::string& text, size_t place, char32_t letter);
    static bool IsValidChar(char32_t letter);
    static bool IsNumberOrLetter(char32_t letter);
    static std::string CheckInputStringLenght(std::string_view text);  // the text's first 100 characters
    static int32_t InputTextMaxLimit();                                // bytes that OnValidateInput lets through
    static void SetInputTextMaxLimit(int32_t bytes);

    static std::string CheckChatMsg(std::string text);         // blocked words become ***
    static std::string CheckWordBlock(std::string_view text);  // a blocked word that the text contains, or ""
};
