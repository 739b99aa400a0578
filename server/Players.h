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

// What the server stores of each player: the saved game, the time of the last visit, and messages that wait for the
// player. Only a Visit changes the first two and adds messages.
class Players {
public:
    using Game = GameProto::Login_data;

    Players(engine::Database& database, std::string island);
    ~Players();

    const Game& GameOf(uint32_t user);  // a new player gets the island of the constructor
    int64_t LastHere(uint32_t user);    // seconds since 1970, 0 for never
    bool ReadsEnglish(uint32_t user);

    engine::Database& database;
    // A cache of the stored games.
    std::unordered_map<uint32_t, std::unique_ptr<const Game>> games;
    std::unordered_map<uint32_t, std::vector<MsgData>> news;  // messages that wait for a player

private:
    const std::string island;
};
