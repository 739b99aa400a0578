#include "engine/net/SocketServer.h"

#include <utility>

namespace engine {

void SocketServer::Listen(uint16_t port, const std::string& address)
{
    try {
        EndPoint at{address, port};
        auto listening = Socket::Make(at);
        {
            std::lock_guard hold(lock);
            if (socket) std::exchange(socket, nullptr)->Close();
        }
        listening->Listen(at);
        {
            std::lock_guard hold(lock);
            socket = listening;
        }
        OnChangeState(SocketState::Listening);
        AcceptNext(listening);
    } catch (const std::exception& failure) {
        OnErrorReceived("Listen", failure.what());
    }
}

void SocketServer::AcceptNext(const std::shared_ptr<Socket>& listening)
{
    listening->Accept([gate = gate, listening](const SocketResult& result, std::shared_ptr<Socket> accepted) {
        std::lock_guard running(gate->running);
        if (!gate->socket) return;
        static_cast<SocketServer*>(gate->socket)->AcceptCallback(listening, result, accepted);
    });
}

void SocketServer::AcceptCallback(const std::shared_ptr<Socket>& listening, const SocketResult& result,
                                  const std::shared_ptr<Socket>& accepted)
{
    if (!IsCurrent(listening)) return;
    if (result.outcome != SocketResult::Done) {
        CloseWithError("Listen Socket", result.text);
        return;
    }
    try {
        ConnectionRequested.Raise(*this, accepted);
    } catch (const std::exception& failure) {
        OnErrorReceived("Listen Socket", failure.what());
    }
    if (IsCurrent(listening)) AcceptNext(listening);
}

void SocketServer::Accept(std::shared_ptr<Socket> client)
{
    try {
        {
            std::lock_guard hold(lock);
            if (state != SocketState::Listening) {
                throw SocketFailure("Cannot accept socket is " + std::string(NameOf(state)));
            }
            if (socket) std::exchange(socket, nullptr)->Close();
        }
        Take(std::move(client));
    } catch (const std::exception& failure) {
        OnErrorReceived("Accept", failure.what());
    }
}

}  // namespace engine
