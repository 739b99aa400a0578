#include "engine/net/Socket.h"

#include <sys/socket.h>

#include "engine/core/Game.h"
#include "engine/net/MemorySocket.h"
#include "engine/net/SocketBase.h"
#include "engine/net/TcpSocket.h"

namespace engine {

namespace {
struct State {
    ~State() { SocketBase::DropAll(); }
    bool memory = false;
};
PerGame<State, Ends::First> S;
}  // namespace

void Socket::UseMemory() { S().memory = true; }
bool Socket::InMemory() { return S().memory; }

std::shared_ptr<Socket> Socket::Make(const EndPoint& address)
{
    if (S().memory) return std::make_shared<MemorySocket>();
    bool isIPv6 = address.address.find(':') != std::string::npos;
    auto socket = std::make_shared<TcpSocket>(isIPv6 ? AF_INET6 : AF_INET);
    // If the buffer is much larger while connecting than afterwards, the system is slow to tell the sender that there
    // is room again, and a long message takes seconds. Accepted sockets inherit this size.
    socket->SetReceiveBuffer(20480);
    return socket;
}

}  // namespace engine
