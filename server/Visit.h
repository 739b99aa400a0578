#pragma once
#include <map>

#include "server/Players.h"

namespace google::protobuf {
class Message;
}

// One player's turn at a desk. What happens meanwhile to games, tables and other players is kept as a whole, or not at
// all.
class Visit {
    Players& players;
    engine::Database::Transaction all;
    std::map<uint32_t, std::unique_ptr<Players::Game>> games;
    std::vector<std::pair<uint32_t, MsgData>> news;

public:
    Visit(Players& players, uint32_t user, int64_t now);
    ~Visit();

    engine::Database& database;
    const uint32_t user;
    const int64_t now;    // seconds since 1970
    Players::Game& game;  // the player's, a copy

    Players::Game& GameOf(uint32_t player);     // anybody's, a copy too
    const Players::Game& See(uint32_t player);  // without changing anything
    int64_t LastHere(uint32_t player) { return players.LastHere(player); }
    bool ReadsEnglish(uint32_t player) { return players.ReadsEnglish(player); }

    // A push. Who is away does not get it, for a login loads everything.
    void Tell(uint32_t player, int32_t cmd, const google::protobuf::Message* message = nullptr);

    void Keep();
};
