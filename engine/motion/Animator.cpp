#include "engine/motion/Animator.h"

#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"

namespace engine {

COMPONENT(Animator)

void Animator::Created()
{
    for (const std::string& state : text::Split(states, ',')) Read(state);
    current = &all.front();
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
            one.trigger = word;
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
    return current ? current->name : none;
}

const Animator::One* Animator::StartedBy(std::string_view name) const
{
    const std::string wanted = text::Lower(name);
    for (const One& one : all) {
        if (text::Lower(one.trigger) == wanted || text::Lower(one.name) == wanted) return &one;
    }
    return nullptr;
}

void Animator::Go(const One& state)
{
    current = &state;
    time = 0;
    next = 0;
    ++entryNumber;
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
    if (const One* chosen = StartedBy(name)) Go(*chosen);
}

void Animator::SetBool(std::string_view name, bool on)
{
    bool& value = bools[std::string(name)];
    if (std::exchange(value, on) == on) return;
    const One* chosen = StartedBy(name);
    if (!chosen) return;
    if (on) {
        Go(*chosen);
    } else if (current == chosen) {
        Go(all.front());
    }
}

void Animator::Advance(double seconds)
{
    time += seconds;
    while (current) {
        const uint32_t thisEntry = entryNumber;
        if (next < current->moments.size() && current->moments[next].time <= time + Time::nearly) {
            const Moment& moment = current->moments[next++];
            ActionName::Run(node, moment.action, moment.text);
            if (entryNumber != thisEntry || !IsActive()) return;
            continue;
        }
        if (current->length <= 0 || time < current->length - Time::nearly) return;
        const double over = time - current->length;
        const bool again = Bool(current->trigger) || Bool(current->name);
        Go(again ? *current : all.front());
        // A handler of `entered` may have started another state or deactivated the animator.
        if (entryNumber != thisEntry + 1 || !IsActive()) return;
        time = std::max(over, 0.0);
    }
}

}  // namespace engine
