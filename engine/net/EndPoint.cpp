#include "engine/net/EndPoint.h"

#include <netdb.h>

#include <thread>

#include "engine/core/ActionQueue.h"
#include "engine/core/Game.h"
#include "engine/net/Socket.h"

namespace engine {

namespace {
// The callbacks stay on the main thread; the thread that looks up a host only knows the id of its callback.
struct State {
    std::unordered_map<uint64_t, std::function<void(const std::vector<std::string>&)>> waiting;
    uint64_t last = 0;
};
PerGame<State, Ends::First> S;
}  // namespace

std::string EndPoint::Text() const
{
    bool isIPv6 = address.find(':') != std::string::npos;
    return (isIPv6 ? '[' + address + ']' : address) + ':' + std::to_string(port);
}

std::vector<std::string> AddressesOf(const std::string& host)
{
    addrinfo wanted{}, *first = nullptr;
    wanted.ai_socktype = SOCK_STREAM;
    std::vector<std::string> found;
    if (getaddrinfo(host.c_str(), nullptr, &wanted, &first) != 0) return found;
    for (addrinfo* one = first; one; one = one->ai_next) {
        char text[NI_MAXHOST];
        if (getnameinfo(one->ai_addr, one->ai_addrlen, text, sizeof text, nullptr, 0, NI_NUMERICHOST) == 0) {
            found.push_back(text);
        }
    }
    freeaddrinfo(first);
    return found;
}

void FindAddresses(const std::string& host, std::function<void(const std::vector<std::string>&)> found)
{
    uint64_t id = ++S().last;
    S().waiting[id] = std::move(found);
    auto answer = [poster = ActionQueue::Engine().MakePoster(), id](std::vector<std::string> addresses) {
        poster.Post([id, addresses = std::move(addresses)] {
            auto waiting = S().waiting.extract(id);
            waiting.mapped()(addresses);
        });
    };
    if (Socket::InMemory()) {
        // Every name leads to the server in memory, except names with the ending that is reserved for hosts that do not
        // exist.
        bool exists = !host.ends_with(".invalid");
        answer(exists ? std::vector<std::string>{"127.0.0.1"} : std::vector<std::string>{});
    } else {
        std::thread([host, answer] { answer(AddressesOf(host)); }).detach();
    }
}

}  // namespace engine
