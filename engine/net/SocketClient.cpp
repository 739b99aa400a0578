#include "engine/net/SocketClient.h"

#include <algorithm>
#include <thread>
#include <utility>

namespace engine {

// How many milliseconds to wait for an address while there is another one to try.
constexpr int32_t ShortTimeout = 3000;

static SocketResult Reach(Socket& socket, const EndPoint& endPoint, int32_t timeout)
{
    try {
        return socket.Connect(endPoint, timeout);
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
            // A Send after the end of the last connection may have left isSending set, which would block the queue.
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

std::shared_ptr<Socket> SocketClient::Replace(const std::shared_ptr<Socket>& failed, const EndPoint& next)
{
    try {
        auto fresh = Socket::Make(next);
        std::lock_guard hold(lock);
        if (state == SocketState::Connecting && socket == failed) return socket = fresh;
    } catch (const SocketFailure&) {  // this machine lacks IPv4 or IPv6
    }
    return nullptr;
}

void SocketClient::ConnectInBackground(const std::vector<std::string>& addresses, uint16_t port)
{
    if (Socket::InMemory()) return Connect({addresses.front(), port});
    auto fresh = Begin({addresses.front(), port});
    if (!fresh) return;
    std::thread([gate = gate, fresh, addresses = addresses, port, timeout = connectTimeout]() mutable {
        const size_t firstTries = addresses.size();
        for (size_t i = 0;;) {
            bool hasOthers = i + 1 < firstTries;
            auto result = Reach(*fresh, {addresses[i], port}, hasOthers ? std::min(timeout, ShortTimeout) : timeout);
            bool hasTimedOut = result.outcome == SocketResult::TimedOut;
            // A slow address gets a second try, with more time, after all others have failed.
            if (hasOthers && hasTimedOut) addresses.push_back(addresses[i]);
            // After the full timeout no other address is tried.
            bool isOver = result.outcome == SocketResult::Done || (hasTimedOut && !hasOthers);
            std::lock_guard running(gate->running);
            auto* client = static_cast<SocketClient*>(gate->socket);
            if (!client) return;
            std::shared_ptr<Socket> next;
            while (!isOver && !next && ++i < addresses.size()) next = client->Replace(fresh, {addresses[i], port});
            if (!next) return client->ConnectCallback(fresh, result);
            fresh = std::move(next);
        }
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
