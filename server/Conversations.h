#pragma once
#include "engine/net/Http.h"
#include "server/GameServer.h"
#include "server/Listener.h"

// What the stand-in server answers at its two ports: the game's and the web server's.
namespace conversations {

// The game's port: passes the client's messages to the game server, and its answers back.
Listener::Conversation Play(GameServer& server);
std::string Frame(const MsgData& message);  // the bytes of a message that the server sends unasked

// Makes a conversation behave as over a slow line. Each answer takes about `seconds`, now and then ten times as long,
// and the answers keep their order. An answer that is due is only sent when the conversation is called again, so call
// Listener::SendUnasked after each frame.
Listener::Conversation WithDelay(Listener::Conversation talk, const double& seconds);

// The web server's port: the few pages that a client asks for, most of them before it connects to the game server. They
// name the game server's port, and offer the archives in the folder `updates` as an update. What a client sends to a
// page goes to `post`.
using Post = std::function<std::optional<std::string>(std::string_view page, std::string_view body)>;
Listener::Conversation Web(int32_t gamePort, std::string updates, Post post = {});
// Answers a web request of the same process, without a socket.
engine::HttpAnswer Ask(const Listener::Conversation& web, const engine::HttpRequest& request);

}  // namespace conversations
