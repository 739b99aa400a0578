#include "engine/net/SocketBase.h"

#include <unistd.h>

#include <exception>
#include <utility>

#include "engine/core/Log.h"

namespace engine {

namespace {
constexpr int ByteBuffer = 8192;

std::mutex allLock;
std::vector<std::weak_ptr<void>> all;  // the gates of all SocketBase objects
}  // namespace

std::string_view NameOf(SocketState state)
{
    static constexpr std::string_view names[] = {"Closed", "Closing", "Connected", "Connecting", "Listening"};
    return names[int(state)];
}

SocketBase::SocketBase() : gate(std::make_shared<Gate>())
{
    gate->socket = this;
    std::lock_guard hold(allLock);
    std::erase_if(all, [](const auto& one) { return one.expired(); });
    all.push_back(gate);
}

SocketBase::~SocketBase() { Leave(); }

void SocketBase::Leave()
{
    CloseSliently();
    std::lock_guard wait(gate->running);
    gate->socket = nullptr;
}

void SocketBase::DropAll()
{
    std::unique_lock hold(allLock);
    auto now = all;
    hold.unlock();
    for (const auto& one : now) {
        auto gate = std::static_pointer_cast<Gate>(one.lock());
        if (!gate) continue;
        std::lock_guard wait(gate->running);
        if (gate->socket) std::exchange(gate->socket, nullptr)->CloseSliently();
    }
}

SocketState SocketBase::State() const
{
    std::lock_guard hold(lock);
    return state;
}

int32_t SocketBase::LocalPort() const
{
    std::lock_guard hold(lock);
    return socket && socket->Local().port ? socket->Local().port : -1;
}

std::vector<std::string> SocketBase::LocalIP()
{
    char name[256] = {};
    if (gethostname(name, sizeof(name) - 1) != 0) return {};
    return AddressesOf(name);
}

bool SocketBase::IsCurrent(const std::shared_ptr<Socket>& one) const
{
    std::lock_guard hold(lock);
    return socket == one && state != SocketState::Closing;
}

void SocketBase::OnChangeState(SocketState next)
{
    {
        std::lock_guard hold(lock);
        state = next;
    }
    StateChanged.Raise(*this, next);
}

void SocketBase::OnErrorReceived(const std::string& operation, const std::string& error)
{
    // Nothing on the worker thread would catch an exception that a handler throws.
    Guard("a socket's error handler", [&] { ErrorReceived.Raise(*this, operation, error); });
}

// ---- sending

void SocketBase::Send(std::string data)
{
    if (data.empty()) {
        OnErrorReceived("Send", "data cannot be empty");
        return;
    }
    {
        std::lock_guard hold(lock);
        sendBuffer.push_back(std::move(data));
        if (std::exchange(isSending, true)) return;
    }
    SendNextQueued();
}

void SocketBase::SendNextQueued()
{
    std::shared_ptr<Socket> through;
    std::string next;
    {
        std::lock_guard hold(lock);
        isSending = !sendBuffer.empty();
        if (!isSending) return;
        next = std::move(sendBuffer.front());
        sendBuffer.pop_front();
        through = socket;
    }
    try {
        if (!through) throw SocketFailure("The socket is not connected");
        through->Write(std::move(next), [gate = gate, through](const SocketResult& result) {
            std::lock_guard running(gate->running);
            if (gate->socket) gate->socket->SendCallback(through, result);
        });
    } catch (const SocketFailure& failure) {
        OnErrorReceived("Sending", failure.what());
    }
}

void SocketBase::SendCallback(const std::shared_ptr<Socket>& from, const SocketResult& result)
{
    if (!IsCurrent(from)) return;
    if (result.outcome == SocketResult::Done) {
        SendNextQueued();
    } else if (result.outcome == SocketResult::Reset) {
        Close("Remote Socket Closed");
    } else {
        CloseWithError("Socket Send", result.text);
    }
}

// ---- receiving

void SocketBase::Receive(const std::shared_ptr<Socket>& from)
{
    try {
        from->Read(ByteBuffer, [gate = gate, from](const SocketResult& result) {
            std::lock_guard running(gate->running);
            if (gate->socket) gate->socket->ReceiveCallback(from, result);
        });
    } catch (const SocketFailure& failure) {
        OnErrorReceived("Receive", failure.what());
    }
}

void SocketBase::ReceiveCallback(const std::shared_ptr<Socket>& from, const SocketResult& result)
{
    if (!IsCurrent(from)) return;
    if (result.outcome == SocketResult::Reset) {
        Close("Remote Socket Closed");
    } else if (result.outcome != SocketResult::Done) {
        CloseWithError("Socket Receive", result.text);
    } else if (result.text.empty()) {
        Close("Receive 0 byte data");
    } else {
        try {
            DataArrived.Raise(*this, result.text);
        } catch (const std::exception& failure) {
            CloseWithError("Socket Receive", failure.what());
            return;
        }
        if (IsCurrent(from)) Receive(from);
    }
}

// ---- opening and closing

void SocketBase::Take(std::shared_ptr<Socket> accepted)
{
    {
        std::lock_guard hold(lock);
        socket = accepted;
        sendBuffer.clear();
        isSending = false;
    }
    OnConnected(accepted);
}

void SocketBase::OnConnected(const std::shared_ptr<Socket>& with)
{
    with->SetReceiveBuffer(ByteBuffer);
    with->SetSendBuffer(ByteBuffer);
    {
        std::lock_guard hold(lock);
        if (socket != with) return;
        state = SocketState::Connected;
    }
    StateChanged.Raise(*this, SocketState::Connected);
    Connected.Raise(*this, with->Remote());
    if (IsCurrent(with)) Receive(with);
}

void SocketBase::CloseWithError(const std::string& operation, const std::string& error)
{
    Close(operation + " Exception");
    OnErrorReceived(operation, error);
}

void SocketBase::Close(const std::string& reason)
{
    {
        std::lock_guard hold(lock);
        if (state == SocketState::Closed || state == SocketState::Closing) {
            // Even a closed connection may have a socket: Take and SocketServer::Listen set it before the state.
            if (socket) std::exchange(socket, nullptr)->Close();
            return;
        }
        state = SocketState::Closing;
    }
    // The connection must be closed even when a handler throws.
    auto cleanUp = [this](auto&& step) {
        try {
            step();
        } catch (const std::exception& failure) {
            OnErrorReceived("Close Cleanup", failure.what());
        }
    };
    cleanUp([this] { StateChanged.Raise(*this, SocketState::Closing); });
    {
        std::lock_guard hold(lock);
        if (socket) std::exchange(socket, nullptr)->Close();
        sendBuffer.clear();
        isSending = false;
        state = SocketState::Closed;
    }
    cleanUp([&] {
        StateChanged.Raise(*this, SocketState::Closed);
        Disconnected.Raise(*this, reason);
    });
}

void SocketBase::CloseSliently()
{
    std::lock_guard hold(lock);
    if (socket) std::exchange(socket, nullptr)->Close();
    sendBuffer.clear();
    isSending = false;
    state = SocketState::Closed;
}

void SocketBase::SetKeepAlive()
{
    try {
        std::lock_guard hold(lock);
        if (!socket) throw SocketFailure("The socket is not connected");
        socket->SetKeepAlive(KeepAliveInactivity, KeepAliveInterval);
    } catch (const SocketFailure& failure) {
        OnErrorReceived("Keep Alive", failure.what());
    }
}

}  // namespace engine
