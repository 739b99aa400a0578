#pragma once
#include <atomic>

#include "engine/core/ActionQueue.h"
#include "engine/net/Http.h"

namespace engine {

// One request under way, shared by the main thread and the worker thread. The callback is not in here, because its
// captures must be destroyed on the main thread.
struct HttpTransfer {
    // Set before the worker gets the request, and only read from then on.
    HttpRequest request;
    ActionQueue::Poster poster = ActionQueue::Engine().MakePoster();

    // Written by the worker, read by anyone.
    std::atomic<float> received = 0, sent = 0;
    enum Sending : int { UnderWay, Written, Lost };
    std::atomic<int> sending = UnderWay;
    std::atomic<bool> aborted = false;  // written by the main thread, read by the worker

    HttpAnswer result;  // belongs to the worker until it posts the call of Complete

    // Used by the main thread alone.
    HttpAnswer answer;
    bool started = false, ended = false;

    // Only the first outcome counts.
    void SetSending(Sending outcome)
    {
        int before = UnderWay;
        if (sending.compare_exchange_strong(before, outcome)) sending.notify_all();
    }
};

// The thread that sends all requests and receives their answers.
class HttpWorker {
public:
    using Transfer = std::shared_ptr<HttpTransfer>;

    static void Start(Transfer transfer);
    static void Wake();  // wakes the thread, so that it drops aborted requests
    // Runs on the main thread when a request is complete: hands its answer to the callback.
    static void Complete(const Transfer& transfer);
};

}  // namespace engine
