#include "engine/motion/Animator.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/scene/Fields.h"

namespace engine {

FIELDS(Animator, Component, states)

void Animator::Created()
{
    for (const std::string& state : text::Split(states, ',')) Read(state);
    now = &all.front();
}

void Animator::Read(std::string_view state)
{
    One one;
    size_t end = state.find_first_of("?!");
    const std::vector<std::string> head = text::Split(state.substr(0, end), ':');
    one.name = head[0];
    if (head.size() > 1) one.length = text::ToDouble(head[1]).value_or(0);
    while (end != state.npos) {
        const char kind = state[end];
        const size_t begin = end + 1;
        end = state.find_first_of("?!", begin);
        const std::string_view word = state.substr(begin, end - begin);
        if (kind == '?') {
            one.chooser = word;
            continue;
        }
        const size_t at = word.rfind('@');
        const std::string_view action = word.substr(0, at);
        const size_t equals = action.find('=');
        const double time = at == word.npos ? 0 : text::ToDouble(word.substr(at + 1)).value_or(0);
        one.moments.push_back({time, std::string(action.substr(0, equals)),
                               equals == action.npos ? "" : std::string(action.substr(equals + 1))});
    }
    std::stable_sort(one.moments.begin(), one.moments.end(),
                     [](const Moment& a, const Moment& b) { return a.time < b.time; });
    all.push_back(std::move(one));
}

const std::string& Animator::State() const
{
    static const std::string none;
    return now ? now->name : none;
}

const Animator::One* Animator::ChosenBy(std::string_view name) const
{
    const std::string wanted = text::Lower(name);
    for (const One& one : all) {
        if (text::Lower(one.chooser) == wanted || text::Lower(one.name) == wanted) return &one;
    }
    return nullptr;
}

void Animator::Go(const One& state)
{
    now = &state;
    time = 0;
    next = 0;
    ++turn;
    entered.Raise(state.name);
}

void Animator::Play(std::string_view state)
{
    for (const One& one : all) {
        if (one.name == state) return Go(one);
    }
    Log::Warning(Format("{0} has no state {1}", node->Name(), state));
}

void Animator::SetTrigger(std::string_view name)
{
    if (const One* chosen = ChosenBy(name)) Go(*chosen);
}

void Animator::SetBool(std::string_view name, bool on)
{
    bool& value = bools[std::string(name)];
    if (std::exchange(value, on) == on) return;
    const One* chosen = ChosenBy(name);
    if (!chosen) return;
    if (on) {
        Go(*chosen);
    } else if (now == chosen) {
        Go(all.front());
    }
}

void Animator::Advance(double seconds)
{
    time += seconds;
    while (now) {
        const uint32_t mine = turn;
        if (next < now->moments.size() && now->moments[next].time <= time + Time::nearly) {
            const Moment& moment = now->moments[next++];
            ActionName::Run(node, moment.action, moment.text);
            if (turn != mine || !IsActive()) return;
            continue;
        }
        if (now->length <= 0 || time < now->length - Time::nearly) return;
        const double over = time - now->length;
        const bool again = Bool(now->chooser) || Bool(now->name);
        Go(again ? *now : all.front());
        if (turn != mine + 1 || !IsActive()) return;
        time = std::max(over, 0.0);
    }
}

}  // namespace engine
