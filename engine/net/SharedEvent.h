#pragma once
#include <functional>
#include <memory>
#include <mutex>
#include <vector>

#include "engine/core/Event.h"

namespace engine {

// An event for use on several threads: each of them may add and remove handlers and raise the event. Raise calls the
// handlers that are in the list when it begins. Handlers have no owner, because owners belong to the main thread. So a
// handler must be removed before anything that it uses is destroyed.
template <class... Args>
class SharedEvent {
public:
    using Function = std::function<void(Args...)>;

    EventToken Add(Function handler)
    {
        std::lock_guard hold(lock);
        auto next = handlers ? std::make_shared<List>(*handlers) : std::make_shared<List>();
        next->push_back({++lastId, std::move(handler)});
        handlers = std::move(next);
        return {lastId};
    }

    void Remove(EventToken token)
    {
        std::lock_guard hold(lock);
        if (!handlers) return;
        auto next = std::make_shared<List>(*handlers);
        std::erase_if(*next, [token](const Handler& h) { return h.id == token.id; });
        handlers = std::move(next);
    }

    void Clear()
    {
        std::lock_guard hold(lock);
        handlers.reset();
    }

    bool Empty() const
    {
        std::lock_guard hold(lock);
        return !handlers || handlers->empty();
    }

    void Raise(Args... args) const
    {
        std::unique_lock hold(lock);
        auto now = handlers;
        hold.unlock();
        if (!now) return;
        for (const Handler& h : *now) h.call(args...);
    }

private:
    struct Handler {
        uint64_t id;
        Function call;
    };
    using List = std::vector<Handler>;

    mutable std::mutex lock;
    std::shared_ptr<const List> handlers;
    uint64_t lastId = 0;
};

}  // namespace engine
