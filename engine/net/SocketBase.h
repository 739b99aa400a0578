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

// One connection with its state, its queue of outgoing byte arrays and its events. It moves plain bytes; frames are the
// business of its users. What is received, and whatever follows from a read or a send, is raised on the socket's worker
// thread, so handlers hand work for the main thread over through a queue. An object may be used for one connection
// after another. Destroying it waits for a handler that is still running on the worker, and none is called afterwards;
// so it is never destroyed from within its own handlers.
class SocketBase {
public:
    SocketBase();
    SocketBase(const SocketBase&) = delete;
    SocketBase& operator=(const SocketBase&) = delete;
    virtual ~SocketBase();

    SharedEvent<SocketBase&, const EndPoint&> Connected;                             // the other end
    SharedEvent<SocketBase&, const std::string&> Disconnected;                       // the reason given to Close
    SharedEvent<SocketBase&, SocketState> StateChanged;                              //
    SharedEvent<SocketBase&, const std::string&> DataArrived;                        // exactly the bytes of one read
    SharedEvent<SocketBase&, const std::string&, const std::string&> ErrorReceived;  // the operation, the error

    SocketState State() const;
    int32_t LocalPort() const;                  // -1 without a socket
    static std::vector<std::string> LocalIP();  // every address of this machine's name

    // Queues one array. Arrays leave whole, one after another, in the order of these calls.
    void Send(std::string data);
    void Close(const std::string& reason);
    void CloseSliently();  // raises neither StateChanged nor Disconnected

    void SetKeepAlive();
    uint32_t KeepAliveInactivity = 500;  // milliseconds
    uint32_t KeepAliveInterval = 100;

    // Becomes the connection that a server has accepted.
    void Take(std::shared_ptr<Socket> accepted);

    // At the end of a game: closes every connection there is, and from then on none of their handlers is called.
    static void DropAll();

protected:
    // Lets completions that are still under way find out that their object is gone.
    struct Gate {
        std::mutex running;
        SocketBase* socket;
    };

    void Leave();  // the first thing that a destructor does
    void OnChangeState(SocketState next);
    void OnErrorReceived(const std::string& operation, const std::string& error);
    void OnConnected(const std::shared_ptr<Socket>& with);
    void CloseWithError(const std::string& operation, const std::string& error);
    // Whether it still carries the connection; completions of an earlier one end without a word.
    bool IsCurrent(const std::shared_ptr<Socket>& one) const;

    mutable std::mutex lock;  // over the four below; never held while an event is raised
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
