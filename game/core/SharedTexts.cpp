#include "game/core/SharedTexts.h"

#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "game/tables/CommonRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/TableDataMgr.h"

using engine::Format;

namespace {

struct State {
    int32_t inputTextMaxLimit = 50;
};
engine::PerGame<State> S;

constexpr std::u32string_view InvalidCustomChars = U"'\"~`@$%^&*()+=><|{}/\\:;";

struct Parts {
    int64_t days, hours, minutes, seconds;  // hours are not limited to 23: two days are 48 hours

    explicit Parts(double all) : Parts(engine::Trunc64(std::floor(all))) {}
    explicit Parts(int64_t all) : days(all / 86400), hours(all / 3600), minutes(all / 60 % 60), seconds(all % 60) {}
};

std::string Clock(const Parts& left)
{
    if (left.hours < 1) return Format("{0:00}:{1:00}", left.minutes, left.seconds);
    return Format("{0:00}:{1:00}:{2:00}", left.hours, left.minutes, left.seconds);
}

}  // namespace

// ---- times

std::string SharedTexts::GetMajorTimeStr(int32_t seconds)
{
    constexpr int32_t daysAndHours = 31200048, hoursAndMinutes = 31200049, minutesAndSeconds = 31200050,
                      secondsOnly = 31200051;
    Parts left{int64_t(seconds)};
    if (left.days >= 1) return L10NMgr::GetText(daysAndHours, left.days, left.hours % 24);
    if (left.hours >= 1) return L10NMgr::GetText(hoursAndMinutes, left.hours, left.minutes);
    if (left.minutes >= 1) return L10NMgr::GetText(minutesAndSeconds, left.minutes, left.seconds);
    return L10NMgr::GetText(secondsOnly, left.seconds);
}

std::string SharedTexts::GetTimeStr(double seconds)
{
    constexpr int32_t daysLeft = 29500020;
    Parts left(seconds);
    return left.days > 0 ? L10NMgr::GetText(daysLeft, left.days) : Clock(left);
}

std::string SharedTexts::GetShieldTimeStr(double seconds)
{
    Parts left(seconds);
    return left.hours >= 999 ? "999:00:00" : Clock(left);
}

std::string SharedTexts::GetPlunderTimeStr(double seconds)
{
    constexpr int32_t justNow = 29700002, minutesAgo = 29700003, hoursAgo = 29700004, daysAgo = 29700005;
    Parts passed(seconds);
    if (passed.days >= 1) return L10NMgr::GetText(daysAgo, passed.days);
    if (passed.hours >= 1) return L10NMgr::GetText(hoursAgo, passed.hours);
    if (passed.minutes >= 10) return L10NMgr::GetText(minutesAgo, passed.minutes);
    return L10NMgr::GetText(justNow);
}

// ---- numbers

std::string SharedTexts::IntToString(float count)
{
    if (count >= 1e12f) return "999B+";
    struct Unit {
        int64_t size;
        const char* sign;
    };
    for (auto [size, sign] : {Unit{1'000'000'000, "B"}, {1'000'000, "M"}, {1'000, "K"}}) {
        if (count < float(size)) continue;
        int64_t whole = engine::Trunc64(count);
        if (whole % size == 0) return Format("{0}{1}", whole / size, sign);
        return Format("{0:0.0}{1}", count / float(size), sign);
    }
    return engine::ToText(count);
}

std::string SharedTexts::Percent(double share) { return Format("{0:0.####}%", share * 100); }

// ---- what players write

char32_t SharedTexts::OnValidateInput(const std::string& text, size_t, char32_t letter)
{
    size_t bytes = text.size() + engine::text::Encode(letter).size();
    return bytes <= size_t(S().inputTextMaxLimit) && IsValidChar(letter) ? letter : 0;
}

char32_t SharedTexts::OnChatValidateInput(const std::string&, size_t, char32_t letter)
{
    return IsValidChar(letter) ? letter : 0;
}

bool SharedTexts::IsValidChar(char32_t letter) { return InvalidCustomChars.find(letter) == InvalidCustomChars.npos; }

bool SharedTexts::IsNumberOrLetter(char32_t letter)
{
    return (letter >= '0' && letter <= '9') || (letter >= 'A' && letter <= 'Z') || (letter >= 'a' && letter <= 'z');
}

std::string SharedTexts::CheckInputStringLenght(std::string_view text) { return engine::text::Substring(text, 0, 100); }

int32_t SharedTexts::InputTextMaxLimit() { return S().inputTextMaxLimit; }
void SharedTexts::SetInputTextMaxLimit(int32_t bytes) { S().inputTextMaxLimit = bytes; }

std::string SharedTexts::CheckChatMsg(std::string text)
{
    for (const WordBlockList* word : TableDataMgr::GetAllWordBlockLists()) {
        if (!word->content.empty()) text = engine::text::Replace(text, word->content, "***");
    }
    return text;
}

std::string SharedTexts::CheckWordBlock(std::string_view text)
{
    const std::string lower = engine::text::Lower(text);
    for (const WordBlockList* word : TableDataMgr::GetAllWordBlockLists()) {
        if (!word->content.empty() && lower.find(engine::text::Lower(word->content)) != lower.npos)
            return word->content;
    }
    return "";
}
