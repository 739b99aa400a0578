#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "server/Players.h"

namespace google::protobuf {
class Message;
}

// The small game server that stands in for the real one, in play and in tests. It hands each message to its desk (see
// Desk.h), and answers messages without a desk as if all had gone well. It has neither sockets nor threads: messages go
// in and come out.
class GameServer {
public:
    using Message = google::protobuf::Message;

    // With the path ":memory:" nothing is stored. `island` is where new players begin; Players.cpp explains its form.
    // `isAlone`: see Database.
    explicit GameServer(std::string databasePath, std::string island = "Map_BaseCamp", bool isAlone = false);
    ~GameServer();

    // One client's connection.
    struct Session {
        uint32_t user = 0;   // 0 before the login
        uint32_t login = 0;  // the number of its login, counted over all players
    };

    // Returns null for an unknown message.
    std::optional<MsgData> Answer(Session& session, const MsgData& request);

    // Returns and removes the messages that wait for this client and answer no request.
    std::vector<MsgData> News(const Session& session);
    // Takes a store's proof that a player has paid. Returns the answer to the store.
    std::string TakeReceipt(std::string_view verification);
    // Handles what was sent to a page of the web server. Returns the page's answer, or null when there is no such page.
    std::optional<std::string> Post(std::string_view page, std::string_view body);

    // For tests: the next answer of this type is replaced by this one, and its request is not carried out.
    void Reply(const Message& answer);

    std::function<int64_t()> Now;               // ms since 1970
    void SetClock(int64_t now);                 // the clock jumps to this time, and goes on from there
    std::function<void(const MsgData&)> Heard;  // for tests: called with each request; may be empty

private:
    void Heartbeat(uint32_t user);
    int32_t Serve(uint32_t user, const MsgData& request, Message& answer);

    engine::Database database;
    Players players;
    uint32_t logins = 0;
    std::unordered_map<uint32_t, uint32_t> latestLogin;  // of each player
    std::vector<std::unique_ptr<Message>> scripted;
};
