#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/assets/Database.h"
#include "game/net/MsgTool.h"

namespace GameProto {
class Login_data;
}

// What the server keeps of each player: the saved game, when he was last here, and what he has yet to be told. Changed
// by visits only.
class Players {
public:
    using Game = GameProto::Login_data;

    Players(engine::Database& database, std::string island);
    ~Players();

    const Game& GameOf(uint32_t user);  // a new one begins on the next island
    int64_t LastHere(uint32_t user);    // seconds since 1970, 0 for never
    bool ReadsEnglish(uint32_t user);

    engine::Database& database;
    std::unordered_map<uint32_t, std::unique_ptr<const Game>> games;  // as they are stored
    std::unordered_map<uint32_t, std::vector<MsgData>> news;

private:
    const std::string island;
};
