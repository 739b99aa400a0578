#pragma once
#include <functional>
#include <memory>

namespace engine {

// Actions that other threads want the main thread to run. Any thread may post one. Drain runs them on the main thread
// until the queue is empty, including those that are posted meanwhile.
class ActionQueue {
    struct Waiting;

public:
    using Action = std::function<void()>;

    ActionQueue();
    ActionQueue(const ActionQueue&) = delete;
    ~ActionQueue();

    void Post(Action action);  // an empty std::function is ignored

    // An action's exception passes to the caller; the actions behind it wait for the next Drain.
    void Drain();
    void Clear();

    // Lets a worker thread post to a queue that may be destroyed before the worker is done. Make the Poster on the main
    // thread and hand it to the worker. Once the queue has been destroyed with its game, actions posted here are
    // dropped.
    class Poster {
    public:
        void Post(Action action) const;

    private:
        friend class ActionQueue;
        explicit Poster(std::shared_ptr<Waiting> waiting) : waiting(std::move(waiting)) {}
        std::shared_ptr<Waiting> waiting;
    };
    Poster MakePoster() const { return Poster(waiting); }

    // The running game's queue, through which the engine's worker threads return their results. GameLoop drains it once
    // a frame.
    static ActionQueue& Engine();

private:
    std::shared_ptr<Waiting> waiting;
};

}  // namespace engine
