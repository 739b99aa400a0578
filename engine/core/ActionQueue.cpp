#include "engine/core/ActionQueue.h"

#include <deque>
#include <mutex>

#include "engine/core/Game.h"

namespace engine {

// No action is called or destroyed while the lock is held, because both may post another action.
struct ActionQueue::Waiting {
    std::mutex lock;
    std::deque<Action> actions;
    bool ended = false;

    void Post(Action& action)
    {
        std::lock_guard guard(lock);
        if (!ended && action) actions.push_back(std::move(action));
    }
    Action Take()
    {
        std::lock_guard guard(lock);
        if (actions.empty()) return {};
        Action first = std::move(actions.front());
        actions.pop_front();
        return first;
    }
    void Clear(bool andEnd)
    {
        std::deque<Action> dropped;
        std::lock_guard guard(lock);
        ended = ended || andEnd;
        dropped.swap(actions);
    }
};

ActionQueue::ActionQueue() : waiting(std::make_shared<Waiting>()) {}
ActionQueue::~ActionQueue() { waiting->Clear(true); }

void ActionQueue::Post(Action action) { waiting->Post(action); }
void ActionQueue::Poster::Post(Action action) const { waiting->Post(action); }

void ActionQueue::Drain()
{
    while (Action next = waiting->Take()) next();
}

void ActionQueue::Clear() { waiting->Clear(false); }

namespace {
PerGame<ActionQueue, Ends::First> S;
}
ActionQueue& ActionQueue::Engine() { return S(); }

}  // namespace engine
