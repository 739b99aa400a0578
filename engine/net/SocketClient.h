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
    // Waits on a thread of its own, which also raises the events. Of a host's addresses the first that answers is
    // taken. With sockets in memory it is the same as Connect.
    void ConnectAside(const std::vector<std::string>& addresses, uint16_t port);

private:
    std::shared_ptr<Socket> Begin(const EndPoint& endPoint);  // null when there is nothing to wait for
    // For the next address; null when it cannot be tried, or nobody waits for it any more.
    std::shared_ptr<Socket> Replace(const std::shared_ptr<Socket>& failed, const EndPoint& next);
    void ConnectCallback(const std::shared_ptr<Socket>& from, const SocketResult& result);

    const int32_t connectTimeout;  // milliseconds
};

}  // namespace engine
