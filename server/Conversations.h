#pragma once
#include "engine/net/Http.h"
#include "server/GameServer.h"
#include "server/Listener.h"

// What the stand-in server says at its two ports.
namespace conversations {

// The client's frames go to the game server, its answers back to the client.
Listener::Conversation Play(GameServer& server);
std::string Frame(const MsgData& message);  // as a push travels

// The same over a telephone's line: whatever the server says takes about so many seconds, now and then ten times as
// many, and arrives in turn, when somebody speaks. So word has to be given after each frame.
Listener::Conversation FromAfar(Listener::Conversation talk, const double& seconds);

// The few web pages that a client asks for before it connects. They send it to the game server at the given port, and
// offer the archives in a folder as an update. What is sent to a page goes to the game server.
using Post = std::function<std::optional<std::string>(std::string_view page, std::string_view body)>;
Listener::Conversation Web(int32_t gamePort, std::string updates, Post post = {});
// What such a conversation says to a request of the same process.
engine::HttpAnswer Ask(const Listener::Conversation& web, const engine::HttpRequest& request);

}  // namespace conversations
