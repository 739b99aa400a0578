#include "engine/net/SocketClient.h"

#include <utility>

namespace engine {

void SocketClient::Connect(const EndPoint& endPoint)
{
    std::shared_ptr<Socket> fresh;
    SocketResult result;
    try {
        {
            std::lock_guard hold(lock);
            if (state == SocketState::Connected) return;
            if (state != SocketState::Closed) {
                throw SocketFailure("Cannot connect socket is " + std::string(NameOf(state)));
            }
            state = SocketState::Connecting;
            // A send that came after the last connection had closed would block the queue of this one.
            sendBuffer.clear();
            isSending = false;
        }
        StateChanged.Raise(*this, SocketState::Connecting);
        fresh = Socket::Make(endPoint);
        {
            std::lock_guard hold(lock);
            if (state != SocketState::Connecting) return;
            socket = fresh;
        }
        result = fresh->Connect(endPoint, connectTimeout);
    } catch (const std::exception& failure) {
        OnErrorReceived("Connect", failure.what());
        Close("Connect Exception");
        return;
    }
    if (result.outcome == SocketResult::TimedOut) {
        OnErrorReceived("Connect", "Timeout");
        Close("Connect Timeout");
    } else {
        ConnectCallback(fresh, result);
    }
}

void SocketClient::ConnectCallback(const std::shared_ptr<Socket>& from, const SocketResult& result)
{
    if (!IsCurrent(from)) return;
    try {
        if (result.outcome != SocketResult::Done) throw SocketFailure(result.text);
        OnConnected(from);
    } catch (const std::exception& failure) {
        CloseWithError("Socket Connect", failure.what());
    }
}

}  // namespace engine
