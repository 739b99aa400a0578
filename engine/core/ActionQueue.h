#pragma once
#include <functional>
#include <memory>

namespace engine {

// What other threads want done on the main one. Posting is safe from everywhere; the drain runs on the main thread
// until nothing is left, what is posted meanwhile included, without holding the lock while an action runs.
class ActionQueue {
    struct Waiting;

public:
    using Action = std::function<void()>;

    ActionQueue();
    ActionQueue(const ActionQueue&) = delete;
    ~ActionQueue();

    void Post(Action action);  // none is ignored

    // An exception passes through to the caller; what stood behind it waits for the next drain.
    void Drain();
    void Clear();

    // The way back for work that may outlive the queue. Take it on the main thread and give it to the worker: once the
    // queue has ended, with its game, whatever is posted here is dropped.
    class Poster {
    public:
        void Post(Action action) const;

    private:
        friend class ActionQueue;
        explicit Poster(std::shared_ptr<Waiting> waiting) : waiting(std::move(waiting)) {}
        std::shared_ptr<Waiting> waiting;
    };
    Poster MakePoster() const { return Poster(waiting); }

    // The running game's own queue, for the answers of the engine's workers. The frame drains it.
    static ActionQueue& Engine();

private:
    std::shared_ptr<Waiting> waiting;
};

}  // namespace engine
