#include "engine/net/MemorySocket.h"

#include <map>
#include <utility>

#include "engine/core/Game.h"

namespace engine {

namespace {
struct State {
    std::map<uint16_t, std::weak_ptr<MemorySocket>> listening;
    uint16_t lastPort = 49151;  // free ports have higher numbers
};
PerGame<State> S;

constexpr auto Closed = "The socket was closed";
}  // namespace

SocketResult MemorySocket::Connect(const EndPoint& to, int32_t)
{
    auto server = S().listening[to.port].lock();
    if (!server || server->closed) return {SocketResult::Failed, "Connection refused"};
    auto answering = std::make_shared<MemorySocket>();
    local = answering->remote = {"127.0.0.1", ++S().lastPort};
    remote = answering->local = to;
    other = answering;
    answering->other = std::static_pointer_cast<MemorySocket>(shared_from_this());
    server->callers.push_back(std::move(answering));
    server->PostCompletion();
    return {};
}

void MemorySocket::Listen(const EndPoint& at)
{
    local = at;
    if (!local.port) local.port = ++S().lastPort;
    auto& place = S().listening[local.port];
    if (auto before = place.lock(); before && !before->closed) throw SocketFailure("Address already in use");
    place = std::static_pointer_cast<MemorySocket>(shared_from_this());
}

void MemorySocket::Accept(Accepted done)
{
    accepting = std::move(done);
    PostCompletion();
}

void MemorySocket::Read(size_t most, Completion done)
{
    atMost = most;
    reading = std::move(done);
    PostCompletion();
}

void MemorySocket::Write(std::string bytes, Completion done)
{
    auto to = other.lock();
    bool lost = !to || to->closed;
    if (!lost) {
        to->arrived += bytes;
        to->PostCompletion();
    }
    poster.Post([self = shared_from_this(), this, lost, done = std::move(done)] {
        if (closed) {
            done({SocketResult::Closed, Closed});
        } else if (lost) {
            done({SocketResult::Reset, "Connection reset by peer"});
        } else {
            done({});
        }
    });
}

void MemorySocket::Close()
{
    if (std::exchange(closed, true)) return;
    if (auto to = other.lock()) {
        to->otherClosed = true;
        to->PostCompletion();
    }
    callers.clear();
    accepting = nullptr;
    reading = nullptr;
}

void MemorySocket::PostCompletion()
{
    poster.Post([self = weak_from_this(), this] {
        if (auto alive = self.lock()) CompleteWaiting();
    });
}

void MemorySocket::CompleteWaiting()
{
    if (accepting && !callers.empty()) {
        auto caller = callers.front();
        callers.erase(callers.begin());
        std::exchange(accepting, nullptr)({}, std::move(caller));
    }
    if (reading && (!arrived.empty() || otherClosed)) {
        std::string bytes = arrived.substr(0, atMost);
        arrived.erase(0, atMost);
        std::exchange(reading, nullptr)({SocketResult::Done, std::move(bytes)});
    }
}

}  // namespace engine
