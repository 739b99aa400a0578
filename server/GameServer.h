#pragma once
#include <functional>
#include <memory>
#include <optional>

#include "server/Players.h"

namespace google::protobuf {
class Message;
}

// The small game server that stands in for the real one, in play and in tests. It finds the desk for each message (see
// Desk.h), and answers all else as if it had gone well. Messages go in and come out; it has neither sockets nor
// threads.
class GameServer {
public:
    using Message = google::protobuf::Message;

    // ":memory:" is a database that forgets. New players begin on that island.
    explicit GameServer(std::string databasePath, std::string island = "Map_BaseCamp");
    ~GameServer();

    // One client, from its connecting to its end.
    struct Session {
        uint32_t user = 0;   // 0 before the login
        uint32_t login = 0;  // its number
    };

    // Nothing comes back for a message that nobody knows.
    std::optional<MsgData> Answer(Session& session, const MsgData& request);

    // What there is to tell this client without having been asked.
    std::vector<MsgData> News(const Session& session);
    // A store's proof that a player has paid, and what the store hears then.
    std::string TakeReceipt(std::string_view verification);
    // What is sent to a page of the web server, and the answer; nothing where there is no such page.
    std::optional<std::string> Post(std::string_view page, std::string_view body);

    // Whoever next gets an answer of this kind gets this one. What was asked for does not happen then.
    void Reply(const Message& answer);

    std::function<int64_t()> Now;               // ms since 1970
    std::function<void(const MsgData&)> Heard;  // each request, by whoever keeps books beside it; may be empty

private:
    void Pulse(uint32_t user);
    int32_t Serve(uint32_t user, const MsgData& request, Message& answer);

    engine::Database database;
    Players players;
    uint32_t logins = 0;
    std::unordered_map<uint32_t, uint32_t> latestLogin;  // of each player
    std::vector<std::unique_ptr<Message>> scripted;
};
