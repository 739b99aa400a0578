#pragma once
#include "engine/net/SocketBase.h"

namespace engine {

// The client's end of a connection.
class SocketClient : public SocketBase {
public:
    explicit SocketClient(int32_t connectTimeout = 30000) : connectTimeout(connectTimeout) {}
    ~SocketClient() override { Leave(); }

    // Blocks until the connection is made or has failed. The events of connecting are raised on the calling thread.
    void Connect(const EndPoint& endPoint);
    // Waits for the connection on a thread of its own, which then raises the events of success or failure. The
    // addresses, all of one host, are tried in turn until one answers. With sockets in memory it does the same as
    // Connect.
    void ConnectInBackground(const std::vector<std::string>& addresses, uint16_t port);

private:
    std::shared_ptr<Socket> Begin(const EndPoint& endPoint);  // null if already connected, closed meanwhile or failed
    // Makes the socket for the next address. Null when this machine cannot use that address, or when the connection was
    // closed meanwhile.
    std::shared_ptr<Socket> Replace(const std::shared_ptr<Socket>& failed, const EndPoint& next);
    void ConnectCallback(const std::shared_ptr<Socket>& from, const SocketResult& result);

    const int32_t connectTimeout;  // milliseconds
};

}  // namespace engine
