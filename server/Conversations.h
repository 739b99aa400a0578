#pragma once
#include "server/GameServer.h"
#include "server/Listener.h"

// What the stand-in server says at its two ports.
namespace conversations {

// The client's frames go to the game server, its answers back to the client.
Listener::Conversation Play(GameServer& server);
std::string Frame(const MsgData& message);  // as a push travels

// The few web pages that a client asks for before it connects. They send it to the game server at the given port, and
// offer the archives in a folder as an update.
// Stores bring their receipts here too.
using TakeReceipt = std::function<std::string(std::string_view verification)>;
Listener::Conversation Web(int32_t gamePort, std::string updates, TakeReceipt takeReceipt = {});

}  // namespace conversations
