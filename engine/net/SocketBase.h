#pragma once
#include <cstdint>
#include <deque>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/net/SharedEvent.h"
#include "engine/net/Socket.h"

namespace engine {

enum class SocketState : int32_t { Closed, Closing, Connected, Connecting, Listening };
std::string_view NameOf(SocketState state);

// One connection with its state, its queue of outgoing byte arrays and its events. It moves plain bytes; its users
// divide them into messages. All events that follow from a read or a send are raised on the socket's worker thread, so
// their handlers must hand work for the main thread over through a queue. An object may be used for one connection
// after another. Its destructor waits until a handler that is running on the worker thread has returned, and none is
// called afterwards. So never destroy the object inside one of its own handlers.
class SocketBase {
public:
    SocketBase();
    SocketBase(const SocketBase&) = delete;
    SocketBase& operator=(const SocketBase&) = delete;
    virtual ~SocketBase();

    // Each event passes this object and what the comment behind the event names.
    SharedEvent<SocketBase&, const EndPoint&> Connected;                             // the address of the other end
    SharedEvent<SocketBase&, const std::string&> Disconnected;                       // the reason given to Close
    SharedEvent<SocketBase&, SocketState> StateChanged;                              // the new state
    SharedEvent<SocketBase&, const std::string&> DataArrived;                        // exactly the bytes of one read
    SharedEvent<SocketBase&, const std::string&, const std::string&> ErrorReceived;  // the operation, the error

    SocketState State() const;
    int32_t LocalPort() const;                  // -1 without a socket
    static std::vector<std::string> LocalIP();  // all addresses that belong to this machine's name

    // Queues bytes to send. They leave in the order of these calls.
    void Send(std::string data);
    void Close(const std::string& reason);
    void CloseSliently();  // raises neither StateChanged nor Disconnected

    void SetKeepAlive();
    uint32_t KeepAliveInactivity = 500;  // milliseconds
    uint32_t KeepAliveInterval = 100;

    // Takes over a connection that a SocketServer has accepted.
    void Take(std::shared_ptr<Socket> accepted);

    // At the end of a game: closes every connection there is, and from then on none of their handlers is called.
    static void DropAll();

protected:
    // Shared with the callbacks of pending operations: `socket` is null once this object is destroyed. The callbacks
    // lock `running` while they use the object.
    struct Gate {
        std::mutex running;
        SocketBase* socket;
    };

    void Leave();  // each destructor calls this first, so that no callback uses an object that is partly destroyed
    void OnChangeState(SocketState next);
    void OnErrorReceived(const std::string& operation, const std::string& error);
    void OnConnected(const std::shared_ptr<Socket>& with);
    void CloseWithError(const std::string& operation, const std::string& error);
    // Whether this socket still carries the connection. Completions that belong to an earlier connection are ignored.
    bool IsCurrent(const std::shared_ptr<Socket>& one) const;

    mutable std::mutex lock;  // protects the four members below; never held while an event is raised
    SocketState state = SocketState::Closed;
    std::shared_ptr<Socket> socket;
    std::deque<std::string> sendBuffer;
    bool isSending = false;

    const std::shared_ptr<Gate> gate;

private:
    void SendNextQueued();
    void SendCallback(const std::shared_ptr<Socket>& from, const SocketResult& result);
    void Receive(const std::shared_ptr<Socket>& from);
    void ReceiveCallback(const std::shared_ptr<Socket>& from, const SocketResult& result);
};

}  // namespace engine
