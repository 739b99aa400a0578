#include "server/Listener.h"

#include "engine/core/Log.h"

using engine::SocketBase;
using engine::SocketState;

constexpr size_t mostCallers = 100;

Listener::Listener(uint16_t port, std::function<Conversation()> beginning) : begin(std::move(beginning))
{
    server.ConnectionRequested.Add([this](engine::SocketServer&, std::shared_ptr<engine::Socket> socket) {
        auto caller = std::make_unique<SocketBase>();
        caller->DataArrived.Add([talk = begin()](SocketBase& self, const std::string& bytes) {
            std::string answer = talk(bytes);
            if (!answer.empty()) self.Send(std::move(answer));
        });
        caller->ErrorReceived.Add([](SocketBase&, const std::string&, const std::string& error) {
            engine::Log::Error("The server has closed a connection: " + error);
        });
        SocketBase* taken = caller.get();
        {
            std::lock_guard hold(lock);
            std::erase_if(callers, [](const auto& one) { return one->State() == SocketState::Closed; });
            // If idle connections used up all files that the server may open, it would stop listening.
            if (callers.size() >= mostCallers) return socket->Close();
            callers.push_back(std::move(caller));
        }
        taken->Take(std::move(socket));
    });
    server.Listen(port, "127.0.0.1");
}

void Listener::SendToAll(const std::string& bytes)
{
    std::lock_guard hold(lock);
    for (auto& caller : callers) {
        if (caller->State() == SocketState::Connected) caller->Send(bytes);
    }
}

void Listener::SendUnasked()
{
    std::lock_guard hold(lock);
    for (auto& caller : callers) {
        if (caller->State() == SocketState::Connected) caller->DataArrived.Raise(*caller, "");
    }
}

void Listener::HangUp()
{
    std::lock_guard hold(lock);
    for (auto& caller : callers) caller->Close("hung up");
}
