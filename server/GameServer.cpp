#include "server/GameServer.h"

#include <network.pb.h>

#include "engine/core/Date.h"
#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "game/net/NetAPIDef.h"
#include "game/net/ReplyRule.h"
#include "server/Accounts.h"
#include "server/Desk.h"
#include "server/desks/GiftCodes.h"
#include "server/desks/Tickets.h"
#include "server/EnglishNames.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

const Subject* const subjects[] = {
    &desks::Activities, &desks::Alliances, &desks::Bosses,         &desks::Chapters, &desks::CheckIns,
    &desks::Dragons,    &desks::Festivals, &desks::GiftCodes,      &desks::Handbook, &desks::Island,
    &desks::Letters,    &desks::Parcel,    &desks::Player,         &desks::Raids,    &desks::Rankings,
    &desks::SevenDays,  &desks::Shop,      &desks::SmallFestivals, &desks::Tasks,    &desks::Tickets,
    &desks::Vip,
};

int32_t AnswerTo(int32_t request)
{
    return request == eCTS_GAMESER_OBJECT_MERGE ? eSTC_GAMESER_OBJECT_MERGE : request + 1;
}

// Null for messages without a desk, which are always answered with a success.
const Desk* DeskFor(int32_t cmd)
{
    static const auto all = [] {
        std::unordered_map<int32_t, const Desk*> found;
        for (const Subject* subject : subjects) {
            for (const auto& [command, desk] : subject->desks) found.emplace(command, &desk);
        }
        return found;
    }();
    auto desk = all.find(cmd);
    return desk == all.end() ? nullptr : desk->second;
}

// Whether the message is a kept report: the client stores it until it is answered. These have even numbers.
bool IsKept(const MsgData& request) { return request.flow > 0 && request.flow % 2 == 0; }

// Notes that a kept report has been answered, even if it changed nothing: the client will not send it again.
void MarkAnswered(Players& players, uint32_t user, int64_t now, const MsgData& request)
{
    if (!IsKept(request) || uint32_t(request.flow) <= players.GameOf(user).data_save_index()) return;
    Visit visit(players, user, now);
    visit.game.set_data_save_index(uint32_t(request.flow));
    visit.Keep();
}

// Writes the status into the field that this type of answer has for it.
void SetStatus(google::protobuf::Message& answer, int32_t status)
{
    const auto& fields = *answer.GetReflection();
    const auto& type = *answer.GetDescriptor();
    if (auto* card = dynamic_cast<Id_card_cert_response*>(&answer)) {
        // The client does not count this refusal as one of the player's few attempts.
        card->set_status(status == Yes ? ID_CARD_CERT_STATUS_SUCCESS : ID_CARD_CERT_STATUS_SYSTEM_ERROR);
    } else if (auto* field = type.FindFieldByName("status")) {
        fields.SetEnumValue(&answer, field, status);
    } else if (auto* list = type.FindFieldByName("status_list")) {
        fields.AddEnumValue(&answer, list, status);
    } else if (auto* activity = dynamic_cast<Act_activity_data_response*>(&answer)) {
        activity->set_type(status == Yes ? RECEIVE_ACTIVITY_RESPONSE_SUCCESS : RECEIVE_ACTIVITY_RESPONSE_ERROR);
    } else if (auto* plunder = dynamic_cast<Plunder_response*>(&answer); plunder && status != Yes) {
        plunder->set_state(PLUNDER_WAR_STATE_FAILED);
    }
}

}  // namespace

GameServer::GameServer(std::string databasePath, std::string island, bool isAlone)
    : database(std::move(databasePath), isAlone), players(database, std::move(island))
{
    Now = engine::Time::LocalMilliseconds;
    database.Execute(accounts::Tables);
    for (const Subject* subject : subjects) {
        database.Execute(subject->tables);
        for (const auto& [request, desk] : subject->desks) {
            if (ReplyRule::Find(AnswerTo(request))) continue;
            throw std::logic_error(
                engine::Format("The message 0x{0:X} has a desk, but no row in ReplyRule.cpp", request));
        }
    }
}

GameServer::~GameServer() = default;

void GameServer::SetClock(int64_t now)
{
    Now = [clock = Now, ahead = now - Now()] { return clock() + ahead; };
}

std::optional<MsgData> GameServer::Answer(Session& session, const MsgData& request)
{
    if (Heard) Heard(request);
    // The same player has logged in on another device since. Reports of this client no longer count.
    if (session.login != 0 && session.login != latestLogin[session.user])
        return MsgData{sSTC_GAMESER_LINK_ERROR, 0, {}};
    // A report before this one was lost. Later ones may depend on it, so none is accepted.
    if (session.user && IsKept(request) &&
        uint32_t(request.flow) > players.GameOf(session.user).data_save_index() + 2) {
        return MsgData{eSTC_ERROR_FLOW, 0, {}};
    }
    int32_t cmd = AnswerTo(request.cmd);
    const ReplyRule* rule = ReplyRule::Find(cmd);
    if (!rule) {
        engine::Log::Error(engine::Format("The answer to message 0x{0:X} has no row in ReplyRule.cpp", request.cmd));
        return {};
    }
    if (cmd == eSTC_ACCESS_GET_TIME) return MsgData{cmd, request.flow, std::to_string(Now())};
    if (cmd == eSTC_ACCESS_HEART_PACKET && session.user) Heartbeat(session.user);
    if (!rule->type) return MsgData{cmd, request.flow, {}};

    auto fits = [&](const auto& answer) { return answer->GetDescriptor() == rule->type->GetDescriptor(); };
    if (auto next = std::find_if(scripted.begin(), scripted.end(), fits); next != scripted.end()) {
        MsgData reply{cmd, request.flow, Codec::Encode(**next)};
        if (session.user && rule->judge(next->get()).reloadReason.empty())
            MarkAnswered(players, session.user, Now() / 1000, request);
        scripted.erase(next);
        return reply;
    }

    std::unique_ptr<Message> answer(rule->type->New());
    if (auto* login = dynamic_cast<Login_response*>(answer.get())) {
        accounts::Answer(players, session.user, Now() / 1000, request, *login);
        if (session.user && !session.login) session.login = latestLogin[session.user] = ++logins;
    } else {
        SetStatus(*answer, session.user ? Serve(session.user, request, *answer) : No);
    }
    if (players.ReadsEnglish(session.user)) EnglishNames::Translate(*answer);
    const std::string reloadReason = rule->judge(answer.get()).reloadReason;
    if (session.user && reloadReason.empty()) MarkAnswered(players, session.user, Now() / 1000, request);
    if (session.user && !reloadReason.empty())
        engine::Log::Warning(
            engine::Format("The server refuses player {0} the message 0x{1:X} at {2}: {3}", session.user, request.cmd,
                           engine::FormatDate("yyyy-MM-dd HH:mm:ss", engine::Time::LocalMilliseconds()), reloadReason));
    if (cmd == eSTC_GAMESER_GET_GAME_INFO) players.news.erase(session.user);  // the answer already holds all news
    return MsgData{cmd, request.flow, Codec::Encode(*answer)};
}

// The number of the last kept report is stored together with its changes, so a report that is sent twice counts once.
int32_t GameServer::Serve(uint32_t user, const MsgData& request, Message& answer)
{
    const Desk* desk = DeskFor(request.cmd);
    bool isKept = IsKept(request);
    bool isRepeated = isKept && uint32_t(request.flow) <= players.GameOf(user).data_save_index();
    bool hasNoEffect = !desk && !isKept;
    if (isRepeated || hasNoEffect) return Yes;

    Visit visit(players, user, Now() / 1000);
    int32_t status = desk ? (*desk)(visit, request.data.value_or(""), answer) : Yes;
    if (status != Yes) return status;
    if (isKept) visit.game.set_data_save_index(uint32_t(request.flow));
    visit.Keep();
    return Yes;
}

void GameServer::Heartbeat(uint32_t user)
{
    Visit visit(players, user, Now() / 1000);
    for (const Subject* subject : subjects) {
        if (subject->heartbeat) subject->heartbeat(visit);
    }
    visit.Keep();
}

void GameServer::Reply(const Message& answer) { scripted.emplace_back(answer.New())->CopyFrom(answer); }

std::vector<MsgData> GameServer::News(const Session& session)
{
    if (session.login != latestLogin[session.user]) return {};  // the player has logged in on another device since
    auto waiting = players.news.extract(session.user);
    return waiting ? std::move(waiting.mapped()) : std::vector<MsgData>();
}

std::string GameServer::TakeReceipt(std::string_view verification)
{
    return tickets::TakeReceipt(players, Now() / 1000, verification);
}

std::optional<std::string> GameServer::Post(std::string_view page, std::string_view body)
{
    if (page == "/receipt") return TakeReceipt(body);
    if (page == "/useActivationCode") return gift_codes::Use(players, Now() / 1000, body);
    if (page == "/giftCode") return gift_codes::OfMonth(Now() / 1000);
    if (page == "/knownGiftCode") return gift_codes::ShownLast(database, Now() / 1000);
    if (page == "/contact_us") return "";  // main.cpp stores the letters to the makers
    return {};
}
