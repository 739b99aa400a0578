#pragma once
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

#include "engine/net/EndPoint.h"

namespace engine {

struct SocketFailure : std::runtime_error {
    using runtime_error::runtime_error;
};

// How an operation of a Socket ended.
struct SocketResult {
    enum Outcome {
        Done,
        TimedOut,
        Closed,  // this end was closed meanwhile
        Reset,   // the other end is gone without having closed the connection
        Failed,
    };
    Outcome outcome = Done;
    std::string text;  // the bytes that were read, or what went wrong
};

// The plain operations of a stream socket; SocketBase builds a connection with state and events on them. There are two
// kinds. A TcpSocket completes its operations on one worker thread. A MemorySocket, for a game without window,
// completes them on the main thread, from the game's ActionQueue. One read and one write may be under way at a time. An
// operation that cannot be started throws SocketFailure.
class Socket : public std::enable_shared_from_this<Socket> {
public:
    using Completion = std::function<void(SocketResult)>;
    using Accepted = std::function<void(SocketResult, std::shared_ptr<Socket>)>;

    // Makes an IPv4 or an IPv6 socket, whichever fits the address. The socket is not connected yet.
    static std::shared_ptr<Socket> Make(const EndPoint& address);
    // For the rest of the running game, Make returns a MemorySocket.
    static void UseMemory();
    static bool InMemory();

    virtual ~Socket() = default;

    virtual SocketResult Connect(const EndPoint& to, int32_t milliseconds) = 0;  // waits on the calling thread
    virtual void Listen(const EndPoint& at) = 0;
    virtual void Accept(Accepted done) = 0;
    virtual void Read(size_t atMost, Completion done) = 0;  // the result is empty if the other end has closed
    virtual void Write(std::string bytes, Completion done) = 0;
    virtual void Close() = 0;  // from any thread; an operation under way completes as Closed or not at all

    virtual EndPoint Local() const = 0;
    virtual EndPoint Remote() const = 0;
    virtual void SetReceiveBuffer(int bytes) = 0;
    virtual void SetSendBuffer(int bytes) = 0;
    virtual void SetKeepAlive(uint32_t inactivity, uint32_t interval) = 0;  // milliseconds
};

}  // namespace engine
