#include "server/TicketOffice.h"

#include <network.pb.h>
#include <recharge.pb.h>

#include <random>

#include "engine/assets/Database.h"
#include "engine/core/Date.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "game/native/DesktopNative.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"

using namespace RechargeProto;

namespace {

// `told`: the player's running game knows of the goods, for it was loaded with them.
constexpr const char* Tables = R"(
    CREATE TABLE IF NOT EXISTS tickets (ticket INTEGER PRIMARY KEY AUTOINCREMENT, user INTEGER, type INTEGER,
        value INTEGER, product INTEGER, message TEXT, status INTEGER, told INTEGER DEFAULT 0, yuan INTEGER DEFAULT 0,
        month TEXT DEFAULT '');
)";

std::string Secret()
{
    std::random_device random;
    return engine::Format("{0:X8}{1:X8}{2:X8}{3:X8}", random(), random(), random(), random());
}

int32_t YuanOf(int32_t type, uint32_t value)
{
    const PurchaseData* row = TableDataMgr::GetSinglePurchaseData(int32_t(value));
    return type == RECHARGE_TYPE_NORMAL && row ? row->priceCN : 0;
}

}  // namespace

TicketOffice::TicketOffice(engine::Database& database) : database(database) { database.Execute(Tables); }

std::string TicketOffice::Month() const
{
    constexpr int32_t beijing = 8 * 60;
    return engine::FormatDate("yyyyMM", now(), beijing);
}

bool TicketOffice::Answer(uint32_t user, const MsgData& request, google::protobuf::Message& answer)
{
    std::string_view body = request.data ? std::string_view(*request.data) : std::string_view();
    if (auto* created = dynamic_cast<Create_ticket_response*>(&answer)) {
        Create(user, body, *created);
    } else if (auto* found = dynamic_cast<Restore_ticket_response*>(&answer)) {
        Query(user, body, *found);
    } else if (auto* cancelled = dynamic_cast<Cancel_ticket_response*>(&answer)) {
        auto event = Codec::Parse<Cancel_ticket_request>(body);
        cancelled->set_status(event ? CANCEL_TICKET_STATUS_SUCCESS : CANCEL_TICKET_STATUS_FAILED);
        if (event) {
            database.Run("UPDATE tickets SET status = ? WHERE ticket = ? AND user = ? AND status = ?",
                         TICKET_STATUS_CANCLED, event->ticket_id(), user, TICKET_STATUS_WAIT);
        }
    } else {
        return false;
    }
    return true;
}

void TicketOffice::Create(uint32_t user, std::string_view request, Create_ticket_response& answer)
{
    auto event = Codec::Parse<Create_ticket_request>(request);
    answer.set_status(CREATE_TICKET_STATUS_FAILED);
    if (!event || !TableDataMgr::GetSingleProductIdData(int32_t(event->info().identifier()))) return;
    const Ticket_info& info = event->info();
    if (info.type() == RECHARGE_TYPE_NORMAL) {
        const PurchaseData* row = TableDataMgr::GetSinglePurchaseData(int32_t(info.value()));
        // Nobody gets the dear goods for the price of the cheap ones.
        if (!row || row->productId != int32_t(info.identifier())) return;
        int64_t bought = database
                             .Scalar(
                                 "SELECT COUNT(*) FROM tickets WHERE user = @user AND type = @type AND value = @value"
                                 " AND status = @finished",
                                 {{"@user", user},
                                  {"@type", info.type()},
                                  {"@value", info.value()},
                                  {"@finished", TICKET_STATUS_FINISH}})
                             .Int64();
        if (row->limitBuyCount > 0 && bought >= row->limitBuyCount) {
            return answer.set_status(CREATE_TICKET_STATUS_LIMIT_COUNT);
        }
    }
    std::string secret = Secret();
    database.Run("INSERT INTO tickets (user, type, value, product, message, status) VALUES (?, ?, ?, ?, ?, ?)", user,
                 info.type(), info.value(), info.identifier(), secret, TICKET_STATUS_WAIT);
    answer.set_status(CREATE_TICKET_STATUS_SUCCESS);
    answer.set_ticket_id(uint32_t(database.Scalar("SELECT last_insert_rowid()").Int64()));
    answer.set_ticket_message(secret);
}

// Who still asks for a ticket that is done has lost the connection before the goods were told of.
void TicketOffice::Query(uint32_t user, std::string_view request, Restore_ticket_response& answer)
{
    auto event = Codec::Parse<Restore_ticket_request>(request);
    answer.set_status(RESTORE_TICKET_STATUS_SUCCESS);
    if (!event) return answer.set_status(RESTORE_TICKET_STATUS_FAILED);
    auto found = database.Query("SELECT * FROM tickets WHERE ticket = @ticket AND user = @user",
                                {{"@ticket", event->ticket_id()}, {"@user", user}});
    if (found.Size() == 0) return;  // another player's, who has to come back for it
    auto ticket = found[0];
    answer.set_ticket_status(Ticket_status(ticket["status"].Int()));
    answer.mutable_info()->set_type(Recharge_type(ticket["type"].Int()));
    answer.mutable_info()->set_value(uint32_t(ticket["value"].Int64()));
    answer.mutable_info()->set_identifier(uint32_t(ticket["product"].Int64()));
    if (answer.ticket_status() == TICKET_STATUS_FINISH && !ticket["told"].Int()) {
        tell({user, event->ticket_id(), ticket["type"].Int(), answer.info().value()});
    }
}

std::string TicketOffice::TakeReceipt(std::string_view verification)
{
    Web_verification_response answer;
    answer.set_status(WEB_VERIFICATION_STATUS_FORMAT_ERROR);
    auto event = Codec::Parse<Web_verification_request>(verification);
    int32_t id = event ? engine::text::ToInt(event->ticket_id()).value_or(0) : 0;
    if (id > 0) answer.set_status(Verify(uint32_t(id), event->receipt()));
    return Codec::Encode(answer);
}

// The goods and the end of the ticket are written together, so that neither comes without the other. A receipt that
// comes again, because its sender has not heard the answer, is as good as the first time and changes nothing.
Web_verification_status TicketOffice::Verify(uint32_t id, const std::string& receipt)
{
    auto found = database.Query("SELECT * FROM tickets WHERE ticket = @ticket", {{"@ticket", id}});
    if (found.Size() == 0) return WEB_VERIFICATION_STATUS_DATA_ERROR;
    auto ticket = found[0];
    const ProductIdData* product = TableDataMgr::GetSingleProductIdData(ticket["product"].Int());
    bool isGenuine = product && receipt == DesktopNative::Receipt(ticket["message"].Text(), product->productId);
    if (ticket["status"].Int() == TICKET_STATUS_FINISH) return WEB_VERIFICATION_STATUS_DATA_RECEIVED;
    if (!isGenuine) {
        database.Run("UPDATE tickets SET status = ? WHERE ticket = ?", TICKET_STATUS_RECIPT_ILLEGAL, id);
        return WEB_VERIFICATION_STATUS_DATA_ERROR;
    }
    Sale sale{uint32_t(ticket["user"].Int64()), id, ticket["type"].Int(), uint32_t(ticket["value"].Int64())};
    engine::Database::Transaction both(database);
    database.Run("UPDATE tickets SET status = ?, yuan = ?, month = ? WHERE ticket = ?", TICKET_STATUS_FINISH,
                 YuanOf(sale.type, sale.value), Month(), id);
    deliver(sale);
    both.Commit();
    tell(sale);
    return WEB_VERIFICATION_STATUS_DATA_RECEIVED;
}

void TicketOffice::GameLoaded(uint32_t user)
{
    database.Run("UPDATE tickets SET told = 1 WHERE user = ? AND status = ?", user, TICKET_STATUS_FINISH);
}

int32_t TicketOffice::MonthRecharge(uint32_t user)
{
    return database
        .Scalar("SELECT SUM(yuan) FROM tickets WHERE user = @user AND month = @month",
                {{"@user", user}, {"@month", Month()}})
        .Int();
}
