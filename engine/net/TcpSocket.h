#pragma once
#include <atomic>

#include "engine/net/Socket.h"

namespace engine {

// A TCP socket of the operating system. Close does not release its descriptor, only the destructor does. Otherwise a
// thread that still works with the closed socket could use a new one that was given the same number.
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
    // Not a plain int, because that is the family in the other constructor.
    struct Descriptor {
        int number;
    };
    explicit TcpSocket(Descriptor accepted) : descriptor(accepted.number) {}

    // Has the worker thread call `ready` as soon as the socket can be read (POLLIN) or written (POLLOUT), or is closed.
    void When(short events, std::function<void()> ready);
    void WriteRest(std::string bytes, size_t from, Completion done);
    SocketResult Failure() const;  // the result for a system call that has just failed, from errno

    const int descriptor;
    std::atomic<bool> closed = false;
};

}  // namespace engine
