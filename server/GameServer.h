#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <unordered_map>

#include "engine/assets/Database.h"
#include "game/net/MsgTool.h"
#include "server/CheckIns.h"
#include "server/TicketOffice.h"

namespace google::protobuf {
class Message;
}
namespace GameProto {
class Login_data;
class Login_response;
class Mail_cache;
}  // namespace GameProto

// The small game server that stands in for the real one, in play and in tests. It keeps every player in a database,
// takes over what the clients report, and answers all else as if it had gone well. Messages go in and come out; it has
// neither sockets nor threads.
class GameServer {
public:
    using Message = google::protobuf::Message;

    // ":memory:" is a database that forgets. The first new player begins on the first of the islands, the second on the
    // next, and all further ones on the last.
    explicit GameServer(std::string databasePath, std::vector<std::string> islands = {"Map_BaseCamp"});
    ~GameServer();

    // One client, from its connecting to its end.
    struct Session {
        uint32_t user = 0;  // 0 before the login
    };

    // Nothing comes back for a message that nobody knows.
    std::optional<MsgData> Answer(Session& session, const MsgData& request);

    // What there is to tell this client without having been asked.
    std::vector<MsgData> News(const Session& session);
    // A store's proof that a player has paid, and what the store hears then.
    std::string TakeReceipt(std::string_view verification) { return tickets.TakeReceipt(verification); }

    // Whoever next gets an answer of this kind gets this one. What was asked for does not happen then.
    void Reply(const Message& answer);

    std::function<int64_t()> Now;  // ms since 1970

private:
    using Game = GameProto::Login_data;

    void Login(Session& session, const MsgData& request, GameProto::Login_response& answer);
    void Bind(const Session& session, const MsgData& request, GameProto::Login_response& answer);
    bool TakeOver(uint32_t user, const MsgData& report);
    std::optional<GameProto::Mail_cache> LettersOf(uint32_t user);  // none when they cannot be read
    void SaveLetters(uint32_t user, const GameProto::Mail_cache& letters);
    bool AnswerMail(uint32_t user, const MsgData& request, Message& answer);
    const Game& GameOf(uint32_t user);
    void Save(uint32_t user, std::unique_ptr<const Game> game);

    void Deliver(const TicketOffice::Sale& sale);
    void Tell(const TicketOffice::Sale& sale);

    engine::Database database;
    CheckIns checkIns{database};
    TicketOffice tickets{database};
    std::unordered_map<uint32_t, std::vector<MsgData>> news;  // by players
    std::vector<std::string> islands;
    std::unordered_map<uint32_t, std::unique_ptr<const Game>> games;
    std::vector<std::unique_ptr<Message>> scripted;
};
