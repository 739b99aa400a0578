#pragma once
#include <atomic>

#include "engine/net/Socket.h"

namespace engine {

// A socket of the machine. Its descriptor is released only when nobody uses it any more, so that a thread still at work
// on a closed socket can never meet another one under the same number.
class TcpSocket : public Socket {
public:
    explicit TcpSocket(int family);
    ~TcpSocket() override;

    SocketResult Connect(const EndPoint& to, int32_t milliseconds) override;
    void Listen(const EndPoint& at) override;
    void Accept(Accepted done) override;
    void Read(size_t atMost, Completion done) override;
    void Write(std::string bytes, Completion done) override;
    void Close() override;

    EndPoint Local() const override;
    EndPoint Remote() const override;
    void SetReceiveBuffer(int bytes) override;
    void SetSendBuffer(int bytes) override;
    void SetKeepAlive(uint32_t inactivity, uint32_t interval) override;

private:
    struct Descriptor {
        int number;
    };
    explicit TcpSocket(Descriptor accepted) : descriptor(accepted.number) {}

    // Has the worker call back as soon as the socket can be read or written, or is closed.
    void When(short events, std::function<void()> ready);
    void WriteRest(std::string bytes, size_t from, Completion done);
    SocketResult Failure() const;  // of the call that has just failed

    const int descriptor;
    std::atomic<bool> closed = false;
};

}  // namespace engine
