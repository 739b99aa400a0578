#include "engine/net/TcpSocket.h"

#include <arpa/inet.h>
#include <netinet/tcp.h>
#include <poll.h>
#include <sys/eventfd.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cerrno>
#include <chrono>
#include <cstring>
#include <mutex>
#include <system_error>
#include <thread>
#include <vector>

namespace engine {

namespace {

std::string Reason(int error) { return std::system_category().message(error); }

struct Address {
    sockaddr_storage bytes{};
    socklen_t size = sizeof bytes;

    Address() = default;
    explicit Address(const EndPoint& from)
    {
        auto* four = reinterpret_cast<sockaddr_in*>(&bytes);
        auto* six = reinterpret_cast<sockaddr_in6*>(&bytes);
        if (inet_pton(AF_INET, from.address.c_str(), &four->sin_addr) == 1) {
            four->sin_family = AF_INET;
            four->sin_port = htons(from.port);
            size = sizeof *four;
        } else if (inet_pton(AF_INET6, from.address.c_str(), &six->sin6_addr) == 1) {
            six->sin6_family = AF_INET6;
            six->sin6_port = htons(from.port);
            size = sizeof *six;
        } else {
            throw SocketFailure("\"" + from.address + "\" is no address");
        }
    }
    sockaddr* Get() { return reinterpret_cast<sockaddr*>(&bytes); }

    EndPoint Read() const
    {
        char text[INET6_ADDRSTRLEN] = {};
        if (bytes.ss_family == AF_INET6) {
            auto* six = reinterpret_cast<const sockaddr_in6*>(&bytes);
            return {inet_ntop(AF_INET6, &six->sin6_addr, text, sizeof text), ntohs(six->sin6_port)};
        }
        if (bytes.ss_family == AF_INET) {
            auto* four = reinterpret_cast<const sockaddr_in*>(&bytes);
            return {inet_ntop(AF_INET, &four->sin_addr, text, sizeof text), ntohs(four->sin_port)};
        }
        return {};
    }
};

// The thread on which the reads, sends and accepts of all sockets complete.
class Worker {
public:
    static Worker& Get()
    {
        static Worker worker;
        return worker;
    }

    struct Wait {
        std::shared_ptr<Socket> socket;
        pollfd on;
        std::function<void()> ready;
    };

    void Add(Wait wait)
    {
        {
            std::lock_guard hold(lock);
            added.push_back(std::move(wait));
        }
        Wake();
    }

private:
    Worker() : wakeEvent(eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK)), thread([this] { Run(); }) {}
    ~Worker()
    {
        {
            std::lock_guard hold(lock);
            ending = true;
        }
        Wake();
        thread.join();
        close(wakeEvent);
    }

    void Wake() { eventfd_write(wakeEvent, 1); }

    void Run()
    {
        std::vector<Wait> waits;
        std::vector<pollfd> polled;
        for (;;) {
            {
                std::lock_guard hold(lock);
                if (ending) return;
                std::move(added.begin(), added.end(), std::back_inserter(waits));
                added.clear();
            }
            polled.assign(1, {wakeEvent, POLLIN, 0});
            for (const Wait& wait : waits) polled.push_back(wait.on);
            if (poll(polled.data(), polled.size(), -1) < 0) continue;
            eventfd_t wakes;
            eventfd_read(wakeEvent, &wakes);

            std::vector<Wait> ready, rest;
            for (size_t i = 0; i < waits.size(); i++) {
                (polled[i + 1].revents ? ready : rest).push_back(std::move(waits[i]));
            }
            waits = std::move(rest);
            for (Wait& wait : ready) wait.ready();
        }
    }

    const int wakeEvent;  // an eventfd, which interrupts the thread's poll
    std::mutex lock;
    std::vector<Wait> added;
    bool ending = false;
    std::thread thread;
};

}  // namespace

TcpSocket::TcpSocket(int family) : descriptor(socket(family, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0))
{
    if (descriptor < 0) throw SocketFailure(Reason(errno));
}

TcpSocket::~TcpSocket()
{
    if (descriptor >= 0) close(descriptor);
}

void TcpSocket::Close()
{
    closed = true;
    shutdown(descriptor, SHUT_RDWR);  // wakes the threads that wait for this socket
}

void TcpSocket::When(short events, std::function<void()> ready)
{
    Worker::Get().Add({shared_from_this(), {descriptor, events, 0}, std::move(ready)});
}

SocketResult TcpSocket::Failure() const
{
    int error = errno;
    if (closed) return {SocketResult::Closed, "The socket was closed"};
    bool reset = error == ECONNRESET || error == EPIPE;
    return {reset ? SocketResult::Reset : SocketResult::Failed, Reason(error)};
}

SocketResult TcpSocket::Connect(const EndPoint& to, int32_t milliseconds)
{
    using Clock = std::chrono::steady_clock;
    Address address(to);
    if (connect(descriptor, address.Get(), address.size) == 0) return {};
    if (errno != EINPROGRESS) return Failure();

    auto end = Clock::now() + std::chrono::milliseconds(milliseconds);
    pollfd on{descriptor, POLLOUT, 0};
    for (;;) {
        auto left = std::chrono::ceil<std::chrono::milliseconds>(end - Clock::now()).count();
        int ready = poll(&on, 1, int(std::max<int64_t>(left, 0)));
        if (ready == 0) return {SocketResult::TimedOut, "Timeout"};
        if (ready > 0) break;
        if (errno != EINTR) return Failure();
    }
    int error = 0;
    socklen_t size = sizeof error;
    getsockopt(descriptor, SOL_SOCKET, SO_ERROR, &error, &size);
    errno = error;
    return error || closed ? Failure() : SocketResult{};
}

void TcpSocket::Listen(const EndPoint& at)
{
    Address address(at);
    int yes = 1;
    setsockopt(descriptor, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    if (bind(descriptor, address.Get(), address.size) != 0 || listen(descriptor, 1) != 0) {
        throw SocketFailure(Reason(errno));
    }
}

void TcpSocket::Accept(Accepted done)
{
    When(POLLIN, [this, done = std::move(done)]() mutable {
        int accepted = accept4(descriptor, nullptr, nullptr, SOCK_CLOEXEC | SOCK_NONBLOCK);
        if (accepted >= 0) {
            done({}, std::shared_ptr<Socket>(new TcpSocket(Descriptor{accepted})));
        } else if (!closed && (errno == EAGAIN || errno == EINTR || errno == ECONNABORTED)) {
            Accept(std::move(done));  // the other end has given up meanwhile, so wait for the next one
        } else {
            done(Failure(), nullptr);
        }
    });
}

void TcpSocket::Read(size_t atMost, Completion done)
{
    When(POLLIN, [this, atMost, done = std::move(done)]() mutable {
        std::string bytes(atMost, '\0');
        ssize_t count = recv(descriptor, bytes.data(), bytes.size(), 0);
        if (count >= 0 && !closed) {
            bytes.resize(size_t(count));
            done({SocketResult::Done, std::move(bytes)});
        } else if (!closed && (errno == EAGAIN || errno == EINTR)) {
            Read(atMost, std::move(done));
        } else {
            done(Failure());
        }
    });
}

void TcpSocket::Write(std::string bytes, Completion done) { WriteRest(std::move(bytes), 0, std::move(done)); }

void TcpSocket::WriteRest(std::string bytes, size_t from, Completion done)
{
    When(POLLOUT, [this, bytes = std::move(bytes), from, done = std::move(done)]() mutable {
        ssize_t count = send(descriptor, bytes.data() + from, bytes.size() - from, MSG_NOSIGNAL);
        bool tryAgain = count < 0 && (errno == EAGAIN || errno == EINTR);
        if (closed || (count < 0 && !tryAgain)) return done(Failure());
        const size_t next = tryAgain ? from : from + size_t(count);
        if (next < bytes.size()) {
            WriteRest(std::move(bytes), next, std::move(done));
        } else {
            done({});
        }
    });
}

EndPoint TcpSocket::Local() const
{
    Address address;
    return getsockname(descriptor, address.Get(), &address.size) == 0 ? address.Read() : EndPoint{};
}

EndPoint TcpSocket::Remote() const
{
    Address address;
    return getpeername(descriptor, address.Get(), &address.size) == 0 ? address.Read() : EndPoint{};
}

void TcpSocket::SetReceiveBuffer(int bytes) { setsockopt(descriptor, SOL_SOCKET, SO_RCVBUF, &bytes, sizeof bytes); }

void TcpSocket::SetSendBuffer(int bytes) { setsockopt(descriptor, SOL_SOCKET, SO_SNDBUF, &bytes, sizeof bytes); }

void TcpSocket::SetKeepAlive(uint32_t inactivity, uint32_t interval)
{
    // The system takes whole seconds, so the milliseconds are rounded up.
    int on = 1, idle = int((inactivity + 999) / 1000), between = int((interval + 999) / 1000);
    if (setsockopt(descriptor, SOL_SOCKET, SO_KEEPALIVE, &on, sizeof on) != 0 ||
        setsockopt(descriptor, IPPROTO_TCP, TCP_KEEPIDLE, &idle, sizeof idle) != 0 ||
        setsockopt(descriptor, IPPROTO_TCP, TCP_KEEPINTVL, &between, sizeof between) != 0) {
        throw SocketFailure(Reason(errno));
    }
}

}  // namespace engine
