#include "game/features/payments/PurchaseRestore.h"

#include <network.pb.h>
#include <recharge.pb.h>

#include <deque>

#include "engine/core/Text.h"
#include "engine/Names.h"
#include "game/core/Debug.h"
#include "game/features/payments/RestorePurchaseUICtrl.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/NetAPIDef.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"
#include "game/proto/Codec.h"
#include "game/tables/Words.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace RechargeProto;

namespace {

constexpr int32_t restoredText = 31500016;
constexpr int32_t restoringFailedText = 31500022;
constexpr int32_t nothingToRestoreText = 31500013;

struct State : Owner {
    bool isRestoring = false, isManuallyRestore = false;
    std::deque<int32_t> waitingCheckTicketIdList;
    Request query;               // about the first ticket in waitingCheckTicketIdList
    int32_t lastQueried = 0;     // the ticket of the latest query
    int32_t resumedTickets = 0;  // how many receipts the store is sending again
    std::string failure;         // the last failed ticket as "#12", or the store's text about a receipt
};
PerGame<State> S;

void LogStep(std::string_view text) { Debug::Log("", "PurchaseMgr", text); }
PerGame<PurchaseRestore::Tickets, engine::Ends::WithPlayer> P;

void EndRestore(int32_t tip, const std::string& info = {})
{
    LogStep("结束恢复购买");
    State& s = S();
    s.query.Forget();
    s.waitingCheckTicketIdList.clear();
    s.isRestoring = false;
    if (!std::exchange(s.isManuallyRestore, false)) return;
    LinkServerUI::Close();
    AnimMgr::PlayThirdLevelTip(tip, info);
    if (!UIMgr::IsOpen(UIDef::RestorePurchaseUI)) return;
    if (info.empty()) return UIMgr::HideUI(UIDef::RestorePurchaseUI);
    UIMgr::GetUI<RestorePurchaseUICtrl>(UIDef::RestorePurchaseUI)->RestoreFailed(info);
}

// A restore that the player has started ends when every ticket has been checked and every receipt sent.
void EndManualRestoreWhenDone()
{
    State& s = S();
    if (!s.isManuallyRestore || !s.waitingCheckTicketIdList.empty() || s.resumedTickets > 0) return;
    s.failure.empty() ? EndRestore(restoredText) : EndRestore(restoringFailedText, s.failure);
}

void QueryTicketFinish(int32_t ticket, const Restore_ticket_response& reply)
{
    LogStep(Format("订单的状态为：{0}", Codec::ShortName(reply.ticket_status())));
    std::string text = Format("{0}", ticket);
    bool isDelivered =
        reply.ticket_status() == TICKET_STATUS_FINISH || reply.ticket_status() == TICKET_STATUS_FINISH_AGAIN;
    switch (reply.ticket_status()) {
        case TICKET_STATUS_RECIPT_CONFLICT:
        case TICKET_STATUS_RECIPT_ILLEGAL:
        case TICKET_STATUS_IDENTIFIER_CONFLICT:
        case TICKET_STATUS_FINISH:
        case TICKET_STATUS_FINISH_AGAIN:
            LogStep("删除订单");
            if (!isDelivered) S().failure = "#" + text;
            P().paid.erase(ticket);
            ZendraGameCallNative::DeleteTicket(text);
            // The server has delivered the goods, but this game missed the message. They are in the server's copy of
            // the game, which is loaded again.
            if (P().pending.erase(ticket) && isDelivered) NetMgr::ReloadNow();
            return;
        case TICKET_STATUS_WAIT:
        case TICKET_STATUS_CANCLED:
            LogStep("尝试重新发送订单凭据");
            P().pending.insert(ticket);
            P().paid[ticket] = {reply.info().type(), int32_t(reply.info().value()), int32_t(reply.info().identifier()),
                                ticket};
            S().resumedTickets++;
            return ZendraGameCallNative::ContinueTicket(text);
        default:
            LogStep("继续等待");  // the store keeps the ticket for the next restore
            S().failure = "#" + text;
    }
}

void QueryTicket()
{
    State& s = S();
    if (s.waitingCheckTicketIdList.empty()) return EndManualRestoreWhenDone();
    int32_t ticket = s.waitingCheckTicketIdList.front();
    LogStep(Format("查询订单：{0}", ticket));
    s.lastQueried = ticket;
    Restore_ticket_request request;
    request.set_ticket_id(uint32_t(ticket));
    auto answered = [ticket](const Restore_ticket_response& reply, Outcome outcome) {
        bool isConnected = NetMgr::IsLoggedIn();  // the outcome is also Lost if the answer cannot be read
        if (outcome == Outcome::Lost && !isConnected) return EndRestore(restoringFailedText, Format("#{0}", ticket));
        S().waitingCheckTicketIdList.pop_front();
        if (outcome == Outcome::Yes) {
            QueryTicketFinish(ticket, reply);
        } else {
            S().failure = Format("#{0}", ticket);
        }
        QueryTicket();
    };
    s.query.Send(&s, NetAPIDef::eCTS_QUERY_TICKET, &request, answered);
}

template <class Tickets>
void CheckTickets(const Tickets& tickets)
{
    State& s = S();
    s.query.Forget();
    s.failure.clear();
    std::deque<int32_t>& waiting = s.waitingCheckTicketIdList;
    waiting.assign(tickets.begin(), tickets.end());
    // The server may never answer about one ticket, so each restore begins with the tickets behind the last query.
    auto last = std::ranges::find(waiting, s.lastQueried);
    if (last != waiting.end()) std::rotate(waiting.begin(), last + 1, waiting.end());
    QueryTicket();
}

// ---- callbacks of the store

void CompleteEnterGameRestore()
{
    LogStep("CompleteEnterGameRestore");
    S().isRestoring = false;
}

void CheckUnFinishedTickets(const std::string& ids)
{
    CompleteEnterGameRestore();
    LogStep(Format("未完成的订单：{0}", ids));
    std::vector<int32_t> tickets;
    for (const std::string& id : engine::text::Split(ids, ',')) {
        if (auto ticket = engine::text::ToInt(id)) tickets.push_back(*ticket);
    }
    CheckTickets(tickets);
}

// The store has no undelivered ticket, but the server may have delivered something that this game does not know of.
void HasZeroUnFinishedPurchase(const std::string&)
{
    CompleteEnterGameRestore();
    if (!S().isManuallyRestore) return;
    P().pending.empty() ? EndRestore(nothingToRestoreText) : CheckTickets(P().pending);
}

// Ends the restore here. The store goes on sending the receipts that it has begun with.
void ConnectionLost()
{
    State& s = S();
    if (s.isManuallyRestore) LinkServerUI::Close();
    s.isRestoring = s.isManuallyRestore = false;
}

}  // namespace

PurchaseRestore::Tickets& PurchaseRestore::OfPlayer() { return P(); }

void PurchaseRestore::Init()
{
    State& s = S();
    s.CancelAll();
    ZendraNativeCallGame::On("CheckUnFinishedTickets").Add(&s, CheckUnFinishedTickets);
    ZendraNativeCallGame::On("HasZeroUnFinishedPurchase").Add(&s, HasZeroUnFinishedPurchase);
    NetMgr::OnDisconnected().Add(&s, ConnectionLost);
}

bool PurchaseRestore::HandleReceipt(bool isGood, const std::string& info)
{
    State& s = S();
    if (s.resumedTickets <= 0) return false;
    s.resumedTickets--;
    if (!isGood) s.failure = info;
    EndManualRestoreWhenDone();
    return true;
}

bool PurchaseMgr::IsRestoring() { return S().isRestoring; }

void PurchaseMgr::BeginRestore(bool showRestoreUI)
{
    LogStep(Format("开始恢复购买：{0}", showRestoreUI ? "True" : "False"));
    if (showRestoreUI) UIMgr::ShowUI(UIDef::RestorePurchaseUI);
    S().isRestoring = true;
}

void PurchaseMgr::ManuallyRestore()
{
    if (!CanStartPurchase()) {
        return AnimMgr::PlayThirdLevelTip(IsPurchasing() ? Words::PurchaseUnderWay : Words::RestoringPurchases);
    }
    LogStep("手动发起恢复购买");
    State& s = S();
    s.isRestoring = s.isManuallyRestore = true;
    LinkServerUI::Open({LinkServerEnum::Shop_Restore, {}});
    ZendraGameCallNative::RestorePurchase();
}
