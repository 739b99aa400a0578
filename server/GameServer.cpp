#include "server/GameServer.h"

#include <network.pb.h>

#include <random>

#include "engine/core/Format.h"
#include "game/net/NetAPIDef.h"
#include "game/net/ReplyRule.h"
#include "game/proto/Codec.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/FirstIsland.h"
#include "server/Mailbox.h"
#include "server/ParcelOffer.h"
#include "server/SavedGame.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

constexpr const char* Tables = R"(
    CREATE TABLE IF NOT EXISTS accounts (user INTEGER PRIMARY KEY AUTOINCREMENT, account TEXT, password TEXT,
        type INTEGER, platform_uid TEXT, equipment TEXT, version TEXT);
    CREATE TABLE IF NOT EXISTS games (user INTEGER PRIMARY KEY, game BLOB);
    CREATE TABLE IF NOT EXISTS mails (user INTEGER PRIMARY KEY, letters BLOB);
)";

// Where "status: success" would promise something that there is not.
const std::unordered_map<int32_t, int32_t> otherStatus = {
    {eCTS_EVENT_GET_OPEN_DATA, LARGE_FESTIVAL_EVENT_STATUS_UNOPEND},
    {eCTS_ALLIANCE_GET_DATA, GAME_COMMON_STATUS_NOT_EXIST},
    {eCTS_RANK_REQUEST_RANK_EVENT, GAME_COMMON_STATUS_RANK_EMPTY},
    {eCTS_GET_ACTIVITY_TASK_EVENT_DATA, GAME_COMMON_STATUS_ACTIVITY_NOT_OPEN},
    {eCTS_ACTIVITY_EASTER_EGG, GAME_COMMON_STATUS_ACTIVITY_NOT_OPEN},
    {eCTS_LOGIN_ID_CARD_CERT, ID_CARD_CERT_STATUS_SUCCESS},
};

std::string RandomPassword()
{
    std::random_device random;
    return engine::Format("{0:X8}{1:X8}", random(), random());
}

// Whatever tells of the outcome in this kind of answer.
void SetOutcome(google::protobuf::Message& answer, int32_t status)
{
    const auto& fields = *answer.GetReflection();
    const auto& type = *answer.GetDescriptor();
    bool succeeded = status == GAME_COMMON_STATUS_SUCCESS;
    if (auto* field = type.FindFieldByName("status")) {
        fields.SetEnumValue(&answer, field, status);
    } else if (auto* list = type.FindFieldByName("status_list")) {
        fields.AddEnumValue(&answer, list, status);
    } else if (auto* activity = dynamic_cast<Act_activity_data_response*>(&answer)) {
        activity->set_type(succeeded ? RECEIVE_ACTIVITY_RESPONSE_SUCCESS : RECEIVE_ACTIVITY_RESPONSE_ERROR);
    } else if (auto* plunder = dynamic_cast<Plunder_response*>(&answer)) {
        plunder->set_state(succeeded ? PLUNDER_WAR_STATE_SUCCESS : PLUNDER_WAR_STATE_FAILED);
    }
}

// What the saved game has to say to a request, besides that it went well.
void AddRecords(google::protobuf::Message& answer, const Login_data& game, const MsgData& request)
{
    int32_t cmd = request.cmd;
    if (cmd == eCTS_GAMESER_GET_GAME_INFO) {
        answer.CopyFrom(game);
    } else if (cmd == eCTS_GAMESER_GET_SAVE_INDEX) {
        auto& index = static_cast<Login_data&>(answer);
        index.set_data_save_index(game.data_save_index());
        *index.mutable_essential_data() = game.essential_data();
        *index.mutable_plunder_data() = game.plunder_data();
        *index.mutable_vip_data() = game.vip_data();
    } else if (auto* extend = dynamic_cast<Extend_data_response*>(&answer)) {
        *extend->mutable_extend_data() = game.game_data().extend_data();
    } else if (auto* bought = dynamic_cast<Buy_special_item_response*>(&answer)) {
        auto event = Codec::Parse<Buy_special_item_event>(request.data.value_or("")).value_or(Buy_special_item_event());
        bought->set_item_id(event.item_id());
        bought->set_index(event.index());
    } else if (auto* total = dynamic_cast<Response_cost_diamond_total*>(&answer)) {
        total->set_total(game.cost_diamond_total());
    }
}

}  // namespace

GameServer::GameServer(std::string databasePath, std::vector<std::string> islands)
    : database(std::move(databasePath)), islands(std::move(islands))
{
    Now = [] {
        auto now = std::chrono::system_clock::now().time_since_epoch();
        return int64_t(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
    };
    database.Execute(Tables);
    tickets.now = [this] { return Now(); };
    tickets.deliver = [this](const TicketOffice::Sale& sale) { Deliver(sale); };
    tickets.tell = [this](const TicketOffice::Sale& sale) { Tell(sale); };
}

GameServer::~GameServer() = default;

std::optional<MsgData> GameServer::Answer(Session& session, const MsgData& request)
{
    int32_t cmd = request.cmd == eCTS_GAMESER_OBJECT_MERGE ? eSTC_GAMESER_OBJECT_MERGE : request.cmd + 1;
    const ReplyRule* rule = ReplyRule::Find(cmd);
    if (!rule) return {};
    if (cmd == eSTC_ACCESS_GET_TIME) return MsgData{cmd, request.flow, std::to_string(Now())};
    if (!rule->type) return MsgData{cmd, request.flow, {}};

    auto fits = [&](const auto& answer) { return answer->GetDescriptor() == rule->type->GetDescriptor(); };
    if (auto next = std::find_if(scripted.begin(), scripted.end(), fits); next != scripted.end()) {
        MsgData reply{cmd, request.flow, Codec::Encode(**next)};
        scripted.erase(next);
        return reply;
    }

    std::unique_ptr<Message> answer(rule->type->New());
    if (auto* login = dynamic_cast<Login_response*>(answer.get())) {
        cmd == eSTC_LOGIN_BIND ? Bind(session, request, *login) : Login(session, request, *login);
    } else if (session.user && Mailbox::Concerns(request.cmd)) {
        bool isUnderstood = AnswerMail(session.user, request, *answer);
        SetOutcome(*answer, isUnderstood ? GAME_COMMON_STATUS_SUCCESS : GAME_COMMON_STATUS_FAILED);
    } else if (session.user && tickets.Answer(session.user, request, *answer)) {
        return MsgData{cmd, request.flow, Codec::Encode(*answer)};
    } else if (session.user && ParcelOffer::Concerns(request.cmd)) {
        engine::Database::Transaction both(database);
        auto game = std::make_unique<Game>(GameOf(session.user));
        if (ParcelOffer(database, Now() / 1000).Answer(session.user, *game, *answer)) {
            Save(session.user, std::move(game));
        }
        both.Commit();
    } else if (session.user && TakeOver(session.user, request)) {
        auto other = otherStatus.find(request.cmd);
        SetOutcome(*answer, other == otherStatus.end() ? GAME_COMMON_STATUS_SUCCESS : other->second);
        AddRecords(*answer, GameOf(session.user), request);
        if (request.cmd == eCTS_GAMESER_GET_GAME_INFO) {
            tickets.GameLoaded(session.user);
            news.erase(session.user);
        }
        auto* calendar = dynamic_cast<Response_get_check_activity*>(answer.get());
        if (calendar) checkIns.Tell(*calendar, session.user, Now() / 1000);
    } else {
        SetOutcome(*answer, GAME_COMMON_STATUS_FAILED);
    }
    return MsgData{cmd, request.flow, Codec::Encode(*answer)};
}

void GameServer::Reply(const Message& answer) { scripted.emplace_back(answer.New())->CopyFrom(answer); }

void GameServer::Login(Session& session, const MsgData& request, Login_response& answer)
{
    auto event = Codec::Parse<Login_event>(request.data.value_or(""));
    if (!event) return answer.set_status(LOGIN_STATUS_FAILED);

    engine::SqlTable known;
    if (request.cmd == eCTS_LOGIN_LOGIN) {
        known = database.Query("SELECT * FROM accounts WHERE account = @account AND password = @password",
                               {{"@account", event->account()}, {"@password", event->password()}});
        if (known.Size() == 0) return answer.set_status(LOGIN_STATUS_ACCOUNT_PASSWROD_ERR);
    } else if (request.cmd == eCTS_LOGIN_CHECK) {
        known = database.Query("SELECT * FROM accounts WHERE type = @type AND platform_uid = @uid",
                               {{"@type", event->type()}, {"@uid", event->platform()}});
    }

    answer.set_status(LOGIN_STATUS_LOGIN_SUCCESS);
    if (known.Size() == 0) {
        answer.set_status(LOGIN_STATUS_REGISTER_SUCCESS);
        database.Execute(
            "INSERT INTO accounts (password, type, platform_uid, equipment, version)"
            " VALUES (@password, @type, @uid, @equipment, @version);"
            "UPDATE accounts SET account = 'player' || user WHERE user = last_insert_rowid()",
            {{"@password", RandomPassword()},
             {"@type", event->type()},
             {"@uid", event->platform()},
             {"@equipment", event->equipment()},
             {"@version", event->version()}});
        known = database.Query("SELECT * FROM accounts WHERE user = last_insert_rowid()");
    }
    auto account = known[0];
    session.user = uint32_t(account["user"].Int64());
    answer.set_user_id(session.user);
    answer.set_type(Platform_type(account["type"].Int()));
    answer.set_platform_uid(account["platform_uid"].Text());
    answer.set_account(account["account"].Text());
    answer.set_password(account["password"].Text());
    answer.set_register_version(account["version"].Text());
    answer.set_is_same_equipment(account["equipment"].Text() == event->equipment());
    answer.set_birthdate("19900101");
    answer.set_month_recharge(uint64_t(tickets.MonthRecharge(session.user)));
    news.erase(session.user);  // the client asks for what it has missed
    database.Execute("UPDATE accounts SET equipment = @equipment WHERE user = @user",
                     {{"@equipment", event->equipment()}, {"@user", session.user}});
}

void GameServer::Bind(const Session& session, const MsgData& request, Login_response& answer)
{
    auto event = Codec::Parse<Login_bind_event>(request.data.value_or(""));
    if (!event || !session.user) return answer.set_status(LOGIN_STATUS_BIND_ERR);
    database.Execute("UPDATE accounts SET type = @type, platform_uid = @uid WHERE user = @user",
                     {{"@type", event->type()}, {"@uid", event->platform_uid()}, {"@user", session.user}});
    answer.set_status(LOGIN_STATUS_BIND_SUCCESS);
    answer.set_type(event->type());
    answer.set_platform_uid(event->platform_uid());
    answer.set_user_id(session.user);
}

std::vector<MsgData> GameServer::News(const Session& session)
{
    auto waiting = news.extract(session.user);
    return waiting ? std::move(waiting.mapped()) : std::vector<MsgData>();
}

void GameServer::Deliver(const TicketOffice::Sale& sale)
{
    if (sale.type != RechargeProto::RECHARGE_TYPE_NORMAL) return;
    auto after = std::make_unique<Game>(GameOf(sale.user));
    SavedGame::AddPaidGoods(*after, int32_t(sale.value));
    if (SavedGame::OpenFirstPaidArea(*after)) {
        news[sale.user].push_back({eSTC_GAMESER_NOTIFY_UNLOCK_FIRST_ADVANCE_AREA, 0, {}});
    }
    Save(sale.user, std::move(after));
    const PurchaseData* row = TableDataMgr::GetSinglePurchaseData(int32_t(sale.value));
    if (!row || row->type != PurchaseData::MonthCard) return;
    auto letters = LettersOf(sale.user);
    if (!letters) throw std::runtime_error(engine::Format("the letters of player {0} cannot be read", sale.user));
    Mailbox::AddCardLetters(*letters, *row, Now() / 1000);
    SaveLetters(sale.user, *letters);
}

void GameServer::Tell(const TicketOffice::Sale& sale)
{
    Server_send_purchase_rewared delivery;
    delivery.set_status(GAME_COMMON_STATUS_SUCCESS);
    delivery.set_recharge_type(RechargeProto::Recharge_type(sale.type));
    delivery.set_product_id(sale.value);
    delivery.set_ticket_id(sale.ticket);
    news[sale.user].push_back({eSTC_GAMESER_NOTIFY_PURCHASE, 0, Codec::Encode(delivery)});
}

// Reports that the client keeps until they are answered carry even numbers. The number of the latest is stored with
// what it has changed, so one that is sent again counts once.
bool GameServer::TakeOver(uint32_t user, const MsgData& report)
{
    bool kept = report.flow > 0 && report.flow % 2 == 0;
    bool changes = SavedGame::Concerns(report.cmd), takes = CheckIns::Concerns(report.cmd);
    const Game& before = GameOf(user);
    if (kept ? uint32_t(report.flow) <= before.data_save_index() : !changes && !takes) return true;

    engine::Database::Transaction all(database);
    auto after = std::make_unique<Game>(before);
    std::string body = report.data.value_or("");
    if (changes && !SavedGame::Apply(*after, report.cmd, body)) return false;
    if (takes && !checkIns.Apply(*after, user, report.cmd, body, Now() / 1000)) return false;
    if (kept) after->set_data_save_index(uint32_t(report.flow));
    Save(user, std::move(after));
    all.Commit();
    return true;
}

std::optional<Mail_cache> GameServer::LettersOf(uint32_t user)
{
    auto stored = database.Query("SELECT letters FROM mails WHERE user = @user", {{"@user", user}});
    return stored.Size() ? Codec::Parse<Mail_cache>(stored[0][0].Text()) : Mailbox::New(Now() / 1000);
}

void GameServer::SaveLetters(uint32_t user, const Mail_cache& letters)
{
    database.Run("REPLACE INTO mails (user, letters) VALUES (?, ?)", user, Codec::Encode(letters));
}

bool GameServer::AnswerMail(uint32_t user, const MsgData& request, Message& answer)
{
    auto letters = LettersOf(user);
    auto game = std::make_unique<Game>(GameOf(user));
    if (!letters || !Mailbox::Answer(*letters, *game, request, Now() / 1000, answer)) return false;

    engine::Database::Transaction booking(database);
    SaveLetters(user, *letters);
    Save(user, std::move(game));
    booking.Commit();
    return true;
}

const GameServer::Game& GameServer::GameOf(uint32_t user)
{
    auto& game = games[user];
    if (!game) {
        auto stored = database.Query("SELECT game FROM games WHERE user = @user", {{"@user", user}});
        const std::string& island = islands[std::min<size_t>(user, islands.size()) - 1];
        auto loaded = stored.Size() ? Codec::Parse<Game>(stored[0][0].Text()) : SavedGame::New(FirstIsland(island));
        if (!loaded) throw std::runtime_error(engine::Format("the game of player {0} cannot be read", user));
        SavedGame::BeginTasks(*loaded);
        SavedGame::BeginHandbook(*loaded);
        game = std::make_unique<const Game>(std::move(*loaded));
    }
    return *game;
}

void GameServer::Save(uint32_t user, std::unique_ptr<const Game> game)
{
    database.Run("REPLACE INTO games (user, game) VALUES (?, ?)", user, Codec::Encode(*game));
    games[user] = std::move(game);
}
