#include "game/ui/AddDataTimeCS.h"

#include "engine/core/Date.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"

COMPONENT(AddDataTimeCS)

void AddDataTimeCS::Created() { label = node->Get<Label>(); }

// Runs after all Updates, so that a text that was set in this frame is never drawn with a raw time tag.
void AddDataTimeCS::LateUpdate()
{
    if (!label || label->Text() == oldText) return;
    SetOldText(label->Text());
    label->SetText(oldText);
}

void AddDataTimeCS::SetOldText(std::string_view text) { oldText = JudgingAttributesString(text); }

std::string AddDataTimeCS::JudgingAttributesString(std::string_view putText)
{
    constexpr std::string_view begin = "[time#";
    std::string result;
    while (true) {
        size_t from = putText.find(begin);
        // At least one character stands between "[time#" and "]".
        size_t to = from == putText.npos ? from : putText.find(']', from + begin.size() + 1);
        if (to == putText.npos) return result += putText;
        auto seconds = engine::text::ToInt64(putText.substr(from + begin.size(), to - from - begin.size()));
        result += putText.substr(0, from);
        result += seconds ? ChangeDatimeToLocalTime(double(*seconds)) : putText.substr(from, to + 1 - from);
        putText.remove_prefix(to + 1);
    }
}

std::string AddDataTimeCS::ChangeDatimeToLocalTime(double seconds)
{
    int64_t moment = engine::Trunc64(seconds * 1000);
    return engine::FormatDate("yyyy-MM-dd HH:mm", moment, Time::ZoneMinutes(moment));
}
