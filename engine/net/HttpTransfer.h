#pragma once
#include <atomic>

#include "engine/core/ActionQueue.h"
#include "engine/net/Http.h"

namespace engine {

// One request on its way, shared by the main thread and the worker. The callback is not in here: what it holds belongs
// to the main thread and must end there.
struct HttpTransfer {
    // Set before the worker sees them, and only read from then on.
    HttpRequest request;
    ActionQueue::Poster poster = ActionQueue::Engine().MakePoster();

    // Written by the worker, read by anyone.
    std::atomic<float> received = 0, sent = 0;
    enum Sending : int { UnderWay, Written, Lost };
    std::atomic<int> sending = UnderWay;
    std::atomic<bool> aborted = false;  // this one the other way round

    HttpAnswer result;  // the worker's, until it posts that it is complete

    // The main thread's alone.
    HttpAnswer answer;
    bool started = false, ended = false;

    void SetSending(Sending outcome)
    {
        int before = UnderWay;
        if (sending.compare_exchange_strong(before, outcome)) sending.notify_all();
    }
};

// The thread that carries all requests.
class HttpWorker {
public:
    using Transfer = std::shared_ptr<HttpTransfer>;

    static void Start(Transfer transfer);
    static void Stir();  // has it look for aborted ones
    // What the main thread does with a complete one.
    static void Complete(const Transfer& transfer);
};

}  // namespace engine
