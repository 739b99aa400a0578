#include "server/desks/Tickets.h"

#include <network.pb.h>
#include <recharge.pb.h>

#include "engine/core/Date.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "game/native/DesktopNative.h"
#include "game/net/NetAPIDef.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/Desk.h"
#include "server/desks/Activities.h"
#include "server/desks/Festivals.h"
#include "server/desks/Letters.h"
#include "server/Purse.h"
#include "server/SavedGame.h"
#include "server/SavedIsland.h"
#include "server/SavedLists.h"

using namespace RechargeProto;
using GameProto::Login_data;
using enum NetAPIDef::Id;

namespace {

constexpr const char* Tables = R"(
    CREATE TABLE IF NOT EXISTS tickets (ticket INTEGER PRIMARY KEY AUTOINCREMENT, user INTEGER, type INTEGER,
        value INTEGER, product INTEGER, message TEXT, status INTEGER, yuan INTEGER DEFAULT 0,
        month TEXT DEFAULT '');
)";

std::string Secret()
{
    return engine::Format("{0:X16}{1:X16}", engine::Random::FreshSeed(), engine::Random::FreshSeed());
}

struct Sale {
    uint32_t ticket = 0;
    int32_t type = 0;    // a Recharge_type
    uint32_t value = 0;  // the id of what is sold: a PurchaseData, a PassportActivationData or an activity
};

// Tells the player's running game that the goods have been delivered.
void Tell(Visit& visit, const Sale& sale)
{
    GameProto::Server_send_purchase_rewared delivery;
    delivery.set_status(GameProto::GAME_COMMON_STATUS_SUCCESS);
    delivery.set_recharge_type(Recharge_type(sale.type));
    delivery.set_product_id(sale.value);
    delivery.set_ticket_id(sale.ticket);
    visit.Tell(visit.user, eSTC_GAMESER_NOTIFY_PURCHASE, &delivery);
}

// Unlocks the land that comes with a player's very first purchase. False when the player already has it.
bool OpenFirstPaidArea(Login_data& game)
{
    constexpr int32_t first = 501;
    if (!saved_island::IsLocked(game, first)) return false;
    saved_island::Unlock(game, first);
    return true;
}

// Gives the player what a row of PurchaseData promises.
void AddGoods(Login_data& game, const PurchaseData& row)
{
    purse::AddVipPoints(game, row.vipExp);
    if (row.unlock > 0) return saved_island::Unlock(game, row.unlock);
    purse::AddDiamonds(game, row.diamondCount);
    google::protobuf::RepeatedPtrField<GameProto::Common_item> rewards;
    for (const Item& item : ItemsOf(row.reward)) {
        GameProto::Common_item& reward = *rewards.Add();
        reward.set_id(uint32_t(item.id));
        reward.set_count(uint32_t(item.count));
    }
    SavedGame::Give(game, rewards, true);
    auto& shop = *SavedGame::ShopOf(game, GameProto::DIAMOND_SHOP).mutable_shop_item();
    auto& item = EntryOf(shop, uint32_t(row.id));
    item.set_buy_count(item.buy_count() + 1);
}

void DeliverGoods(Visit& visit, uint32_t id)
{
    const PurchaseData* row = TableDataMgr::GetSinglePurchaseData(int32_t(id));
    if (!row) return;
    AddGoods(visit.game, *row);
    if (row->type == PurchaseData::ShopItemType_MonthCard) letters::AddCardLetters(visit, *row);
}

void Deliver(Visit& visit, const Sale& sale)
{
    if (sale.type == RECHARGE_TYPE_NORMAL) DeliverGoods(visit, sale.value);
    if (sale.type == RECHARGE_TYPE_FESTIVAL) festivals::ActivatePass(visit, sale.ticket, sale.value);
    if (sale.type == RECHARGE_TYPE_ACTIVITY) activities::Deliver(visit, sale.value);
    if (OpenFirstPaidArea(visit.game)) visit.Tell(visit.user, eSTC_GAMESER_NOTIFY_UNLOCK_FIRST_ADVANCE_AREA);
}

Create_ticket_status Create(Visit& visit, const Create_ticket_request& request, Create_ticket_response& answer)
{
    const Ticket_info& info = request.info();
    if (!TableDataMgr::GetSingleProductIdData(int32_t(info.identifier()))) return CREATE_TICKET_STATUS_FAILED;
    if (info.type() == RECHARGE_TYPE_FESTIVAL) {
        const PassportActivationData* pass = TableDataMgr::GetSinglePassportActivationData(int32_t(info.value()));
        bool isSold = pass && pass->productId == int32_t(info.identifier()) && festivals::IsPassSold(visit);
        if (!isSold) return CREATE_TICKET_STATUS_FAILED;
    }
    if (info.type() == RECHARGE_TYPE_ACTIVITY && !activities::BeginPurchase(visit, info.value(), info.identifier())) {
        return CREATE_TICKET_STATUS_FAILED;
    }
    if (info.type() == RECHARGE_TYPE_NORMAL) {
        const PurchaseData* row = TableDataMgr::GetSinglePurchaseData(int32_t(info.value()));
        // The product decides the price, so it has to be the one that belongs to these goods.
        if (!row || row->productId != int32_t(info.identifier())) return CREATE_TICKET_STATUS_FAILED;
        int64_t bought = visit.database
                             .Scalar(
                                 "SELECT COUNT(*) FROM tickets WHERE user = @user AND type = @type AND value = @value"
                                 " AND status = @finished",
                                 {{"@user", visit.user},
                                  {"@type", info.type()},
                                  {"@value", info.value()},
                                  {"@finished", TICKET_STATUS_FINISH}})
                             .Int64();
        if (row->limitBuyCount > 0 && bought >= row->limitBuyCount) return CREATE_TICKET_STATUS_LIMIT_COUNT;
    }
    std::string secret = Secret();
    visit.database.Run("INSERT INTO tickets (user, type, value, product, message, status) VALUES (?, ?, ?, ?, ?, ?)",
                       visit.user, info.type(), info.value(), info.identifier(), secret, TICKET_STATUS_WAIT);
    answer.set_ticket_id(uint32_t(visit.database.Scalar("SELECT last_insert_rowid()").Int64()));
    answer.set_ticket_message(secret);
    if (info.type() == RECHARGE_TYPE_FESTIVAL) festivals::NotePass(visit, answer.ticket_id());
    return CREATE_TICKET_STATUS_SUCCESS;
}

void Query(Visit& visit, const Restore_ticket_request& request, Restore_ticket_response& answer)
{
    auto found = visit.database.Query("SELECT * FROM tickets WHERE ticket = @ticket AND user = @user",
                                      {{"@ticket", request.ticket_id()}, {"@user", visit.user}});
    if (found.Size() == 0) return;  // the ticket of another player, who has to log in to restore it
    auto ticket = found[0];
    answer.set_ticket_status(Ticket_status(ticket["status"].Int()));
    answer.mutable_info()->set_type(Recharge_type(ticket["type"].Int()));
    answer.mutable_info()->set_value(uint32_t(ticket["value"].Int64()));
    answer.mutable_info()->set_identifier(uint32_t(ticket["product"].Int64()));
}

void Cancel(Visit& visit, const Cancel_ticket_request& request, Cancel_ticket_response&)
{
    visit.database.Run("UPDATE tickets SET status = ? WHERE ticket = ? AND user = ? AND status = ?",
                       TICKET_STATUS_CANCLED, request.ticket_id(), visit.user, TICKET_STATUS_WAIT);
}

std::string Month(int64_t now)
{
    constexpr int32_t beijing = 8 * 60;
    return engine::FormatDate("yyyyMM", now * 1000, beijing);
}

// Checks a receipt and delivers the goods. The goods and the end of the ticket are saved together, so that neither
// comes without the other. A receipt that is sent again, because the first answer was lost, is accepted and changes
// nothing.
Web_verification_status VerifyAndDeliver(Players& players, int64_t now, uint32_t id, const std::string& receipt)
{
    auto found = players.database.Query("SELECT * FROM tickets WHERE ticket = @ticket", {{"@ticket", id}});
    if (found.Size() == 0) return WEB_VERIFICATION_STATUS_DATA_ERROR;
    auto ticket = found[0];
    const ProductIdData* product = TableDataMgr::GetSingleProductIdData(ticket["product"].Int());
    bool isGenuine = product && receipt == DesktopNative::Receipt(ticket["message"].Text(), product->productId);
    if (ticket["status"].Int() == TICKET_STATUS_FINISH) return WEB_VERIFICATION_STATUS_DATA_RECEIVED;
    // Anybody can send a false receipt, so it must not change the ticket.
    if (!isGenuine) return WEB_VERIFICATION_STATUS_DATA_ERROR;
    Sale sale{id, ticket["type"].Int(), uint32_t(ticket["value"].Int64())};
    Visit visit(players, uint32_t(ticket["user"].Int64()), now);
    visit.database.Run("UPDATE tickets SET status = ?, yuan = ?, month = ? WHERE ticket = ?", TICKET_STATUS_FINISH,
                       int32_t(product->priceCN), Month(now), id);
    Deliver(visit, sale);
    Tell(visit, sale);
    visit.Keep();
    return WEB_VERIFICATION_STATUS_DATA_RECEIVED;
}

}  // namespace

std::string tickets::TakeReceipt(Players& players, int64_t now, std::string_view verification)
{
    Web_verification_response answer;
    answer.set_status(WEB_VERIFICATION_STATUS_FORMAT_ERROR);
    auto event = Codec::Parse<Web_verification_request>(verification);
    int32_t id = event ? engine::text::ToInt(event->ticket_id()).value_or(0) : 0;
    if (id > 0) answer.set_status(VerifyAndDeliver(players, now, uint32_t(id), event->receipt()));
    return Codec::Encode(answer);
}

int32_t tickets::MonthRecharge(Players& players, uint32_t user, int64_t now)
{
    return players.database
        .Scalar("SELECT SUM(yuan) FROM tickets WHERE user = @user AND month = @month",
                {{"@user", user}, {"@month", Month(now)}})
        .Int();
}

const Subject desks::Tickets = {{
                                    {eCTS_CREATE_TICKET, On(Create)},
                                    {eCTS_QUERY_TICKET, On(Query)},
                                    {eCTS_CANCEL_PURCHASE, On(Cancel)},
                                },
                                Tables};
