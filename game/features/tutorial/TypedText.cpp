#include "game/features/tutorial/TypedText.h"

#include "engine/core/Text.h"

FIELDS(TypedText, Component)

namespace {

constexpr float letterTime = 0.05f, shortest = 0.2f;  // seconds for a letter, and for a whole text at least

std::vector<std::string> PartsOf(const std::string& words)
{
    constexpr std::string_view begin = "<color=", end = "</color>";
    std::string clean = engine::text::Clean(words);
    std::string_view rest = clean;
    std::vector<std::string> parts;
    while (!rest.empty()) {
        size_t close = rest.starts_with(begin) ? rest.find(end) : std::string_view::npos;
        bool isRun = close != std::string_view::npos;
        parts.push_back(isRun ? std::string(rest.substr(0, close + end.size())) : engine::text::Cut(rest, 0, 1));
        rest.remove_prefix(parts.back().size());
    }
    return parts;
}

}  // namespace

void TypedText::Write(std::string words, std::function<void()> call)
{
    writing.Stop();
    whole = std::move(words);
    done = std::move(call);
    node->Get<Label>()->SetText("");
    time = 0;
    writing = Run(Type(PartsOf(whole)));
}

Routine TypedText::Type(std::vector<std::string> parts)
{
    std::string typed;
    for (const std::string& part : parts) {
        typed += part;
        node->Get<Label>()->SetText(typed);
        co_await Seconds(letterTime);
        time += letterTime;
    }
    if (time < shortest) co_await Seconds(shortest - time);
    End();
}

bool TypedText::Complete()
{
    if (!writing.Running() || time < shortest) return false;
    writing.Stop();
    End();
    return true;
}

void TypedText::End()
{
    node->Get<Label>()->SetText(whole);
    if (auto call = std::exchange(done, {})) call();
}
