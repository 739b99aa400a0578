#pragma once
#include <map>

#include "server/Players.h"

namespace google::protobuf {
class Message;
}

// A transaction for one message of a player. All that it changes in saved games and tables, and all messages to other
// players, is saved and sent by Keep, or dropped if Keep is not called.
class Visit {
    Players& players;
    engine::Database::Transaction transaction;
    std::map<uint32_t, std::unique_ptr<Players::Game>> games;
    std::vector<std::pair<uint32_t, MsgData>> news;

public:
    Visit(Players& players, uint32_t user, int64_t now);
    ~Visit();

    engine::Database& database;
    const uint32_t user;
    const int64_t now;    // seconds since 1970
    Players::Game& game;  // a copy of the player's game, which Keep saves

    Players::Game& GameOf(uint32_t player);     // a copy of another player's game, which Keep saves too
    const Players::Game& See(uint32_t player);  // another player's game, to read only
    int64_t LastHere(uint32_t player) { return players.LastHere(player); }
    bool ReadsEnglish(uint32_t player) { return players.ReadsEnglish(player); }

    // Sends a message that answers no request. Players who are away don't get it, because a login loads everything.
    void Tell(uint32_t player, int32_t cmd, const google::protobuf::Message* message = nullptr);

    void Keep();
};
