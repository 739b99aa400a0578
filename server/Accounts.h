#pragma once
#include <cstdint>

#include "game/net/MsgTool.h"

namespace GameProto {
class Login_response;
}
class Players;

// Registers and logs in players: guests, and those with an account of an outside platform.
namespace accounts {

inline constexpr const char* Tables = R"(
    CREATE TABLE IF NOT EXISTS accounts (user INTEGER PRIMARY KEY AUTOINCREMENT, account TEXT, password TEXT,
        type INTEGER, platform_uid TEXT, equipment TEXT, version TEXT);
    CREATE TABLE IF NOT EXISTS identities (user INTEGER PRIMARY KEY, birthdate TEXT);
)";

// Answers a login message. `user` is the player who has logged in on this connection, 0 before the login. Time in
// seconds.
void Answer(Players& players, uint32_t& user, int64_t now, const MsgData& request, GameProto::Login_response& answer);

}  // namespace accounts
