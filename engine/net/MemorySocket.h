#pragma once
#include <vector>

#include "engine/core/ActionQueue.h"
#include "engine/net/Socket.h"

namespace engine {

// The socket of a game without window, such as a test. The other end is another MemorySocket in the same game, and
// whatever passes between the two arrives through the game's ActionQueue. For the main thread only.
class MemorySocket : public Socket {
public:
    ~MemorySocket() override { Close(); }

    SocketResult Connect(const EndPoint& to, int32_t milliseconds) override;
    void Listen(const EndPoint& at) override;
    void Accept(Accepted done) override;
    void Read(size_t atMost, Completion done) override;
    void Write(std::string bytes, Completion done) override;
    void Close() override;

    EndPoint Local() const override { return local; }
    EndPoint Remote() const override { return remote; }
    void SetReceiveBuffer(int) override {}
    void SetSendBuffer(int) override {}
    void SetKeepAlive(uint32_t, uint32_t) override {}

private:
    void PostCompletion();  // posts a call of CompleteWaiting
    // Completes the Accept and the Read that are waiting, if their connection or bytes have arrived.
    void CompleteWaiting();

    const ActionQueue::Poster poster = ActionQueue::Engine().MakePoster();
    EndPoint local, remote;
    bool closed = false;

    std::weak_ptr<MemorySocket> other;
    bool otherClosed = false;
    std::string arrived;
    size_t atMost = 0;
    Completion reading;

    std::vector<std::shared_ptr<MemorySocket>> callers;  // new connections that wait for Accept
    Accepted accepting;
};

}  // namespace engine
