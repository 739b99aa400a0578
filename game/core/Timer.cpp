#include "game/core/Timer.h"

#include "engine/core/Game.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/core/TimerMgr.h"

namespace {

struct Entry {
    uint64_t id;
    bool onServerClock;
    int64_t endTimeStamp;
    std::function<void()> action;
};
struct State {
    uint64_t lastId = 0;
    std::vector<Entry> waiting;
};
engine::PerGame<State> S;

int64_t Now(bool onServerClock) { return onServerClock ? TimerMgr::GetMillisecond() : engine::Time::Milliseconds(); }

}  // namespace

DelayAction Timer::AddDelayFunc(float seconds, std::function<void()> action, bool onServerClock)
{
    int64_t end = Now(onServerClock) + int64_t(seconds * 1000);
    S().waiting.push_back({++S().lastId, onServerClock, end, std::move(action)});
    return {S().lastId};
}

void Timer::Remove(DelayAction action)
{
    std::erase_if(S().waiting, [action](const Entry& entry) { return entry.id == action.id; });
}

void Timer::Update()
{
    // Collects ids first, because an action may add or remove others. New ones wait for the next frame.
    std::vector<uint64_t> due;
    for (const Entry& entry : S().waiting) {
        if (entry.endTimeStamp < Now(entry.onServerClock)) due.push_back(entry.id);
    }
    for (uint64_t id : due) {
        auto entry = std::ranges::find(S().waiting, id, &Entry::id);
        if (entry == S().waiting.end()) continue;
        auto action = std::move(entry->action);
        S().waiting.erase(entry);
        if (action) engine::Guard("a delayed action", action);
    }
}
