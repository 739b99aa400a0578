#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// How the game writes times and large numbers, and what players may write.
class SharedTexts {
public:
    // What is left of something, in the styles of the panels that show it.
    static std::string GetMajorTimeStr(int32_t seconds);  // its two largest units, in words
    static std::string GetTimeStr(double seconds);        // 59:59, 01:00:00, from a day on in days
    static std::string GetBlackTimeStr(int32_t seconds) { return GetTimeStr(seconds); }
    static std::string GetShieldTimeStr(double seconds);   // as a clock, up to 999 hours
    static std::string GetPlunderTimeStr(double seconds);  // its largest unit, in words

    static std::string IntToString(float count);  // 999, 1.5K, 2M

    // Filters for input fields: the letter, or 0 to refuse it.
    static char32_t OnValidateInput(const std::string& text, size_t place, char32_t letter);
    static char32_t OnChatValidateInput(const std::string& text, size_t place, char32_t letter);
    static bool IsValidChar(char32_t letter);
    static bool IsNumberOrLetter(char32_t letter);
    static std::string CheckInputStringLenght(std::string_view text);  // its first 100 characters
    static int32_t InputTextMaxLimit();                                // bytes that OnValidateInput lets through
    static void SetInputTextMaxLimit(int32_t bytes);

    static std::string CheckChatMsg(std::string text);         // blocked words become ***
    static std::string CheckWordBlock(std::string_view text);  // the first of them, or ""
};
