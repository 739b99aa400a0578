#pragma once
#include "engine/net/SocketBase.h"

namespace engine {

// Listens for connections. For a single connection, Accept turns this object into that connection. A server with
// several connections does not call Accept: this object goes on listening, and each accepted socket is given to a
// SocketBase of its own (see SocketBase::Take).
class SocketServer : public SocketBase {
public:
    ~SocketServer() override { Leave(); }

    SharedEvent<SocketServer&, std::shared_ptr<Socket>> ConnectionRequested;

    // Listens on every IPv4 address of this machine, or only on the given one. Port 0 stands for any free port.
    void Listen(uint16_t port, const std::string& address = "0.0.0.0");
    // For handlers of ConnectionRequested: takes the connection and stops listening.
    void Accept(std::shared_ptr<Socket> client);

private:
    void AcceptNext(const std::shared_ptr<Socket>& listening);
    void AcceptCallback(const std::shared_ptr<Socket>& listening, const SocketResult& result,
                        const std::shared_ptr<Socket>& accepted);
};

}  // namespace engine
