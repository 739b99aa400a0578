#pragma once
#include <functional>
#include <memory>
#include <mutex>

#include "engine/net/SocketServer.h"

// Listens at a port. Each connection gets a conversation of its own: a function that takes the bytes that have arrived
// and returns the bytes to send back. With real sockets all conversations run on one worker thread, with sockets in
// memory on the main thread.
class Listener {
public:
    using Conversation = std::function<std::string(const std::string& arrived)>;

    // Port 0 takes a free one. Only this user's programs on this machine can connect.
    Listener(uint16_t port, std::function<Conversation()> begin);
    int32_t Port() const { return server.LocalPort(); }

    void SendToAll(const std::string& bytes);
    // Calls each conversation with an empty text, so that it can send messages that answer no request.
    void SendUnasked();
    void HangUp();  // closes all connections, as if the network had failed

private:
    std::function<Conversation()> begin;
    std::mutex lock;
    std::vector<std::unique_ptr<engine::SocketBase>> callers;
    engine::SocketServer server;
};
