#pragma once
#include <functional>
#include <memory>
#include <mutex>

#include "engine/net/SocketServer.h"

// Lets callers in at one port and holds a conversation with each: a function of its own that turns what has arrived
// into what goes back. With the machine's sockets all of them run on one worker thread, with those in memory on the
// main one.
class Listener {
public:
    using Conversation = std::function<std::string(const std::string& arrived)>;

    // Port 0 takes a free one. Only this machine can call.
    Listener(uint16_t port, std::function<Conversation()> begin);
    int32_t Port() const { return server.LocalPort(); }

    void SendToAll(const std::string& bytes);
    // Each conversation may say something without having been asked: it is called with nothing.
    void GiveWord();
    void HangUp();  // on everyone, as when the network fails

private:
    std::function<Conversation()> begin;
    std::mutex lock;
    std::vector<std::unique_ptr<engine::SocketBase>> callers;
    engine::SocketServer server;
};
