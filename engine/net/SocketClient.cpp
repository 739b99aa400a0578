#include "engine/net/SocketClient.h"

#include <thread>
#include <utility>

namespace engine {

static SocketResult Reach(Socket& socket, const EndPoint& endPoint, int32_t patience)
{
    try {
        return socket.Connect(endPoint, patience);
    } catch (const std::exception& failure) {
        return {SocketResult::Failed, failure.what()};
    }
}

std::shared_ptr<Socket> SocketClient::Begin(const EndPoint& endPoint)
{
    try {
        {
            std::lock_guard hold(lock);
            if (state == SocketState::Connected) return nullptr;
            if (state != SocketState::Closed) {
                throw SocketFailure("Cannot connect socket is " + std::string(NameOf(state)));
            }
            state = SocketState::Connecting;
            // A send that came after the last connection had closed would block the queue of this one.
            sendBuffer.clear();
            isSending = false;
        }
        StateChanged.Raise(*this, SocketState::Connecting);
        auto fresh = Socket::Make(endPoint);
        std::lock_guard hold(lock);
        if (state != SocketState::Connecting) return nullptr;
        return socket = fresh;
    } catch (const std::exception& failure) {
        OnErrorReceived("Connect", failure.what());
        Close("Connect Exception");
        return nullptr;
    }
}

void SocketClient::Connect(const EndPoint& endPoint)
{
    if (auto fresh = Begin(endPoint)) ConnectCallback(fresh, Reach(*fresh, endPoint, connectTimeout));
}

void SocketClient::ConnectAside(const EndPoint& endPoint)
{
    if (Socket::InMemory()) return Connect(endPoint);
    auto fresh = Begin(endPoint);
    if (!fresh) return;
    std::thread([gate = gate, fresh, endPoint, patience = connectTimeout] {
        SocketResult result = Reach(*fresh, endPoint, patience);
        std::lock_guard running(gate->running);
        if (gate->socket) static_cast<SocketClient*>(gate->socket)->ConnectCallback(fresh, result);
    }).detach();
}

void SocketClient::ConnectCallback(const std::shared_ptr<Socket>& from, const SocketResult& result)
{
    if (!IsCurrent(from)) return;
    if (result.outcome == SocketResult::TimedOut) {
        OnErrorReceived("Connect", "Timeout");
        return Close("Connect Timeout");
    }
    try {
        if (result.outcome != SocketResult::Done) throw SocketFailure(result.text);
        OnConnected(from);
    } catch (const std::exception& failure) {
        CloseWithError("Socket Connect", failure.what());
    }
}

}  // namespace engine
