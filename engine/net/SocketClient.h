#pragma once
#include "engine/net/SocketBase.h"

namespace engine {

// The calling end of a connection.
class SocketClient : public SocketBase {
public:
    explicit SocketClient(int32_t connectTimeout = 30000) : connectTimeout(connectTimeout) {}
    ~SocketClient() override { Leave(); }

    // Waits on the calling thread until the connection stands or has failed; the events of connecting are raised there.
    void Connect(const EndPoint& endPoint);
    // Waits on a thread of its own, which also raises the events. With sockets in memory it is the same as Connect.
    void ConnectAside(const EndPoint& endPoint);

private:
    std::shared_ptr<Socket> Begin(const EndPoint& endPoint);  // null when there is nothing to wait for
    void ConnectCallback(const std::shared_ptr<Socket>& from, const SocketResult& result);

    const int32_t connectTimeout;  // milliseconds
};

}  // namespace engine
