#include "game/ui/TypedText.h"

#include "engine/ui/RichText.h"

COMPONENT(TypedText)

constexpr float TYPEWRITER_INTERVAL_TIME = 0.05f;  // seconds for a letter
constexpr float shortest = 0.2f;                   // seconds for a whole text, at least

void TypedText::Write(std::string words, std::function<void()> call)
{
    writing.Stop();
    whole = std::move(words);
    done = std::move(call);
    time = 0;
    writing = Run(Type());
}

Routine TypedText::Type()
{
    // The label has the whole text at once, so that no word moves to another line while the rest appears.
    auto* label = node->Get<Label>();
    label->SetText(whole);
    label->shownLetters = 0;
    const std::vector<engine::RichText::Letter> letters = engine::RichText::Read(whole).letters;
    for (size_t i = 0; i < letters.size(); i++) {
        if (letters[i].code != '\n') label->shownLetters++;
        if (letters[i].color && i + 1 < letters.size() && letters[i + 1].color == letters[i].color) continue;
        co_await Seconds(TYPEWRITER_INTERVAL_TIME);
        time += TYPEWRITER_INTERVAL_TIME;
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
