#include "server/Listener.h"

#include <arpa/inet.h>
#include <unistd.h>

#include <fstream>

#include "engine/core/Format.h"
#include "engine/core/Log.h"

using engine::SocketBase;
using engine::SocketState;

constexpr size_t mostCallers = 100;

// Whether another user of this computer calls, by the system's tables of connections. Root may do everything anyway. A
// caller without a line, such as one in memory, is taken for the player.
static bool IsAnotherUser(const engine::Socket& caller)
{
    auto listed = [](const engine::EndPoint& end) {
        return engine::Format("{0:X8}:{1:X4}", inet_addr(end.address.c_str()), end.port);
    };
    const std::string from = listed(caller.Remote()), to = listed(caller.Local());
    for (const char* table : {"/proc/net/tcp", "/proc/net/tcp6"}) {
        std::ifstream lines(table);
        std::string rest, number, own, other, state, queues, timer, retries;
        uid_t user = 0;
        std::getline(lines, rest);  // the titles
        while (lines >> number >> own >> other >> state >> queues >> timer >> retries >> user) {
            const bool isRoot = user == 0 && state == "01";  // an end that is closed already is listed as root's, too
            if (own.ends_with(from) && other.ends_with(to)) return user != getuid() && !isRoot;
            std::getline(lines, rest);
        }
    }
    return !caller.Remote().port;  // a caller that has hung up has no line either
}

Listener::Listener(uint16_t port, std::function<Conversation()> beginning) : begin(std::move(beginning))
{
    server.ConnectionRequested.Add([this](engine::SocketServer&, std::shared_ptr<engine::Socket> socket) {
        if (IsAnotherUser(*socket)) return socket->Close();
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
