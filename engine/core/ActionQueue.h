#pragma once
#include <functional>
#include <mutex>
#include <vector>

namespace engine {

// What other threads want done on the main one. Posting is safe from everywhere; the drain runs on the main thread
// until nothing is left, what is posted meanwhile included, without holding the lock while an action runs.
class ActionQueue {
public:
    void Post(std::function<void()> action);

    // An exception passes through to the caller; what stood behind it waits for the next drain.
    void Drain();
    void Clear();

    // The engine's own queue, for the answers of its workers. Those that outlive the game that started them are
    // dropped: post them through a Poster taken on the main thread.
    static ActionQueue& Engine();

private:
    std::mutex lock;
    std::vector<std::function<void()>> waiting;
    size_t next = 0;
};

}  // namespace engine
