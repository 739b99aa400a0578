#include "server/Accounts.h"

#include <network.pb.h>

#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "server/desks/Tickets.h"
#include "server/Players.h"
#include "server/Visit.h"

using namespace GameProto;
using enum NetAPIDef::Id;

static std::string RandomPassword() { return engine::Format("{0:X16}", engine::Random::FreshSeed()); }

// Stores the address of the player's picture at the outside platform, which the player may use as an avatar.
static void KeepPicture(Players& players, uint32_t user, int64_t now, const std::string& url)
{
    if (url.empty()) return;
    Visit visit(players, user, now);
    visit.game.mutable_player_data()->set_url_icon(engine::text::LimitBytes(url, 1000));
    visit.Keep();
}

static void Login(Players& players, uint32_t& user, int64_t now, const MsgData& request, Login_response& answer)
{
    auto event = Codec::Parse<Login_event>(request.data.value_or(""));
    if (!event) return answer.set_status(LOGIN_STATUS_FAILED);

    engine::Database& database = players.database;
    engine::SqlTable known;
    if (request.cmd == eCTS_LOGIN_LOGIN) {
        known = database.Query("SELECT * FROM accounts WHERE account = @account AND password = @password",
                               {{"@account", event->account()}, {"@password", event->password()}});
        if (known.Size() == 0) return answer.set_status(LOGIN_STATUS_ACCOUNT_PASSWROD_ERR);
    } else if (request.cmd == eCTS_LOGIN_CHECK) {
        // Guests are stored with an empty id, so it would let anybody in as one of them.
        if (event->platform().empty()) return answer.set_status(LOGIN_STATUS_ERROR_PLATFORM);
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
        KeepPicture(players, uint32_t(known[0]["user"].Int64()), now, event->url());
    }
    auto account = known[0];
    user = uint32_t(account["user"].Int64());
    answer.set_user_id(user);
    answer.set_type(Platform_type(account["type"].Int()));
    answer.set_platform_uid(account["platform_uid"].Text());
    answer.set_account(account["account"].Text());
    answer.set_password(account["password"].Text());
    answer.set_register_version(account["version"].Text());
    answer.set_is_same_equipment(account["equipment"].Text() == event->equipment());
    auto proved = database.Scalar("SELECT birthdate FROM identities WHERE user = @user", {{"@user", user}});
    // Without a proof of identity, players count as adults.
    answer.set_birthdate(proved.IsNull() ? "19900101" : proved.Text());
    answer.set_month_recharge(uint64_t(tickets::MonthRecharge(players, user, now)));
    players.news.erase(user);  // after a login, the client asks for everything anew
    database.Execute("UPDATE accounts SET equipment = @equipment WHERE user = @user",
                     {{"@equipment", event->equipment()}, {"@user", user}});
}

// Whether the player has done anything yet. A new player's first report does not count, because it only contains the
// name that the game proposed.
static bool HasBegun(Players& players, uint32_t user)
{
    constexpr uint32_t firstReport = 2;
    return players.GameOf(user).data_save_index() > firstReport;
}

static void Bind(Players& players, uint32_t user, int64_t now, const MsgData& request, Login_response& answer)
{
    engine::Database& database = players.database;
    auto event = Codec::Parse<Login_bind_event>(request.data.value_or(""));
    if (!event || !user) return answer.set_status(LOGIN_STATUS_BIND_ERR);
    // If another player uses the account, refuse: that player could no longer log in and would lose the island.
    auto owner = database.Scalar("SELECT user FROM accounts WHERE type = @type AND platform_uid = @uid",
                                 {{"@type", event->type()}, {"@uid", event->platform_uid()}});
    bool isTaken = !owner.IsNull() && uint32_t(owner.Int64()) != user;
    if (isTaken && HasBegun(players, uint32_t(owner.Int64()))) return answer.set_status(LOGIN_STATUS_BIND_ERR);
    if (isTaken) database.Run("UPDATE accounts SET platform_uid = '' WHERE user = ?", owner.Int64());
    database.Execute("UPDATE accounts SET type = @type, platform_uid = @uid WHERE user = @user",
                     {{"@type", event->type()}, {"@uid", event->platform_uid()}, {"@user", user}});
    KeepPicture(players, user, now, event->icon_url());
    answer.set_status(LOGIN_STATUS_BIND_SUCCESS);
    answer.set_type(event->type());
    answer.set_platform_uid(event->platform_uid());
    answer.set_user_id(user);
    auto version = database.Scalar("SELECT version FROM accounts WHERE user = @user", {{"@user", user}});
    answer.set_register_version(version.Text());
}

void accounts::Answer(Players& players, uint32_t& user, int64_t now, const MsgData& request, Login_response& answer)
{
    if (request.cmd == eCTS_LOGIN_BIND) return Bind(players, user, now, request, answer);
    Login(players, user, now, request, answer);
}
