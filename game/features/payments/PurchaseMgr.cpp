#include "game/features/payments/PurchaseMgr.h"

#include <network.pb.h>
#include <recharge.pb.h>

#include <set>

#include "engine/assets/Json.h"
#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/Names.h"
#include "game/account/AntiAddictionMgr.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"
#include "game/core/PlayerData.h"
#include "game/features/payments/PurchaseRestore.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/GameServers.h"
#include "game/net/NetAPIDef.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/net/Request.h"
#include "game/presentation/AnimMgr.h"
#include "game/proto/Codec.h"
#include "game/storage/AccountData.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace RechargeProto;
using engine::Device;

namespace {

constexpr int32_t purchaseCancelledText = 31500018;
constexpr int32_t purchaseFailedText = 31500019;
constexpr int32_t boughtAllText = 31500023;
constexpr int32_t notCompletedText = 31500017;
constexpr const char* receiptArrived = "3";  // the web server's answer when it has accepted a receipt

struct State : Owner {
    bool isPurchasing = false, isPayBegin = false;
    PurchaseItem currentItem;
    Request step;  // about the current step of the purchase
};
PerGame<State> S;

void LogStep(std::string_view text) { Debug::Log("", "PurchaseMgr", text); }

PurchaseRestore::Tickets& Tickets() { return PurchaseRestore::OfPlayer(); }

const ProductIdData* ProductOf(const PurchaseItem& item)
{
    return TableDataMgr::GetSingleProductIdData(item.productIdentifier);
}

// ---- a purchase, step by step

void EndPurchase()
{
    LogStep("EndPurchase");
    S().isPurchasing = false;
    LinkServerUI::Close();
}

// Sends the request of one purchase step. A lost reply ends the purchase.
template <class Reply, class F>
void Ask(int32_t cmd, const NetMgr::Message& question, F answered)
{
    auto reply = [answered](const Reply& reply, Outcome outcome) {
        if (!S().isPurchasing) return;
        outcome == Outcome::Lost ? EndPurchase() : answered(reply, outcome == Outcome::Yes);
    };
    S().step.Send(&S(), cmd, &question, reply);
}

// The store that takes the payment: it belongs to the account with which the player logged in, or for guests to the
// channel through which the game was installed.
Recharge_platform RechargePlatformOf(GameProto::Platform_type login)
{
    using namespace GameProto;
    static const std::map<Platform_type, Recharge_platform> platforms = {
        {PLATFORM_TYPE_WECHAT, RECHARGE_PLATFORM_WECHAT},
        {PLATFORM_TYPE_TAPTAP, RECHARGE_PLATFORM_WECHAT},
        {PLATFORM_TYPE_HYKB, RECHARGE_PLATFORM_WECHAT},
        {PLATFORM_TYPE_APPLE, RECHARGE_PLATFORM_IOS},
        {PLATFORM_TYPE_HUAWEI, RECHARGE_PLATFORM_HUAWEIPAY_CN},
        {PLATFORM_TYPE_OPPO, RECHARGE_PLATFORM_OPPOPAY_CN},
        {PLATFORM_TYPE_VIVO, RECHARGE_PLATFORM_VIVOPAY_CN},
        {PLATFORM_TYPE_XIAOMI, RECHARGE_PLATFORM_MIPAY_CN},
        {PLATFORM_TYPE_APP360, RECHARGE_PLATFORM_APP360PAY_CN},
        {PLATFORM_TYPE_MYAPP_QQ, RECHARGE_PLATFORM_MYAPPPAY_CN},
        {PLATFORM_TYPE_MYAPP_WECHAT, RECHARGE_PLATFORM_MYAPPPAY_CN},
        {PLATFORM_TYPE_BILIBILI, RECHARGE_PLATFORM_BILIBILIPAY_CN},
        {PLATFORM_TYPE_JIUYOU, RECHARGE_PLATFORM_JIUYOUPAY_CN},
        {PLATFORM_TYPE_4399, RECHARGE_PLATFORM_4399PAY_CN},
        {PLATFORM_TYPE_MEIZU, RECHARGE_PLATFORM_MEIZUPAY_CN},
        {PLATFORM_TYPE_LENOVO, RECHARGE_PLATFORM_LENOVOPAY_CN},
        {PLATFORM_TYPE_SAMSUNG, RECHARGE_PLATFORM_SAMSUNGPAY_CN},
        {PLATFORM_TYPE_BLUESTACKS, RECHARGE_PLATFORM_BLUESTACKPAY_CN},
    };
    auto known = platforms.find(login);
    if (known == platforms.end()) known = platforms.find(ZendraGameCallNative::GetChannelID());
    return known == platforms.end() ? RECHARGE_PLATFORM_NIL : known->second;
}

void AskStore(const ProductIdData& product, const std::string& ticketMessage)
{
    const PurchaseItem& item = S().currentItem;
    std::string desc = item.detail;
    const PurchaseData* goods = TableDataMgr::GetSinglePurchaseData(item.purchaseTypeValue);
    if (item.purchaseType == RECHARGE_TYPE_NORMAL && goods) desc = L10NMgr::GetText(goods->productName);
    engine::Json detail = engine::Json::Object({{"price", product.priceCN},
                                                {"name", "Vantrell充值"},
                                                {"platformUID", UserAccount().platformUID},
                                                {"ticketMessage", ticketMessage},
                                                {"desc", desc}});
    ZendraGameCallNative::Purchase(Format("{0}", item.ticketId), product.productId, detail.ToText());
}

void RequestCreateTicketFinish(const Create_ticket_response& reply, bool isSucceed)
{
    State& s = S();
    const ProductIdData* product = ProductOf(s.currentItem);
    if (!isSucceed || reply.status() != CREATE_TICKET_STATUS_SUCCESS || !product) {
        bool isLimited = reply.status() == CREATE_TICKET_STATUS_LIMIT_COUNT;
        LogStep(Format("创建订单失败：{0}", isLimited                                         ? "禁止内购"
                                            : reply.status() == CREATE_TICKET_STATUS_TIME_OUT ? "TimeOut"
                                                                                              : "Failed"));
        if (isLimited) AnimMgr::PlayThirdLevelTip(boughtAllText);
        return EndPurchase();
    }
    LogStep(Format("创建订单成功：{0}", reply.ticket_id()));
    s.currentItem.ticketId = int32_t(reply.ticket_id());
    Tickets().pending.insert(s.currentItem.ticketId);
    Tickets().delivered.erase(s.currentItem.ticketId);  // a server on an older copy of its database reuses numbers
    s.isPayBegin = true;
    AskStore(*product, reply.ticket_message());
}

void CreateTicket()
{
    const PurchaseItem& item = S().currentItem;
    const AccountData& account = UserAccount();
    Create_ticket_request request;
    Ticket_info& info = *request.mutable_info();
    info.set_platform(RechargePlatformOf(account.type));
    info.set_type(item.purchaseType);
    info.set_value(uint32_t(item.purchaseTypeValue));
    info.set_identifier(uint32_t(item.productIdentifier));
    info.set_is_sandbox(GameConfig::Get().IsSandbox());
    request.set_version(GameConfig::Get().Version);
    request.set_country(ZendraGameCallNative::GetCountryShortName());
    request.set_device(Device::Get().model);
    request.set_system(Device::Get().system);
    request.set_open_id(account.platformUID);
    Ask<Create_ticket_response>(NetAPIDef::eCTS_CREATE_TICKET, request, RequestCreateTicketFinish);
}

// Some builds take payments on a web page. The server does everything else then.
void RequestPayKindFinish(const Thirdparty_pay_flag_response& reply, bool)
{
    if (!reply.is_on()) return CreateTicket();
    Device::OpenAddress(Format("{0}user_id={1}&package={2}&product_id={3}&version={4}&country={5}", reply.url(),
                               PlayerData::UserID(), GameConfig::Get().PackageName, S().currentItem.productIdentifier,
                               GameConfig::Get().Version, ZendraGameCallNative::GetCountryShortName()));
    EndPurchase();
}

// Looks for a ticket for the same goods that is paid but not delivered. If there is one, its receipt is sent again, and
// the player does not pay twice.
bool ResumePaidTicket(const PurchaseItem& wanted)
{
    auto paid = std::ranges::find_if(Tickets().paid, [&](const auto& ticket) {
        const PurchaseItem& item = ticket.second;
        const bool isSameProduct = item.productIdentifier == wanted.productIdentifier;
        if (item.purchaseType != wanted.purchaseType) return isSameProduct;  // activities also sell land
        // Both passes of a festival open the same rewards.
        if (item.purchaseType == RECHARGE_TYPE_FESTIVAL) return true;
        return isSameProduct && item.purchaseTypeValue == wanted.purchaseTypeValue;
    });
    if (paid == Tickets().paid.end()) return false;
    LogStep(Format("继续已付款的订单：{0}", paid->first));
    S().currentItem = paid->second;
    S().isPurchasing = S().isPayBegin = true;
    LinkServerUI::Open({LinkServerEnum::Shop_BuyObject, {}});
    ZendraGameCallNative::ContinueTicket(Format("{0}", paid->first));
    return true;
}

// ---- callbacks of the store

void SendReceiptFinish(bool success, const std::string& info)
{
    LogStep(Format("发送凭据完成：{0}, {1}", success ? "True" : "False", info));
    bool isGood = success && info == receiptArrived;
    if (PurchaseRestore::HandleReceipt(isGood, info)) return;
    if (!std::exchange(S().isPayBegin, false)) return;
    EndPurchase();
    const PurchaseItem& item = S().currentItem;
    // A ticket that is no longer pending has been delivered all the same, or another player has logged in since.
    if (isGood || !Tickets().pending.contains(item.ticketId)) return;
    AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(notCompletedText) + " : " + info);
    // The web server refuses with a number from 1 to 99. Any other text means that it could not be reached.
    int32_t status = engine::text::ToInt(info).value_or(0);
    bool isRefused = success || (status > 0 && status < 100);
    if (!isRefused) Tickets().paid[item.ticketId] = item;
}

void SendCancelPurchase(const std::string& reason)
{
    LogStep("发送取消内购消息：" + reason);
    Cancel_ticket_request request;
    request.set_ticket_id(uint32_t(S().currentItem.ticketId));
    request.set_reason(reason);
    NetMgr::Send(NetAPIDef::eCTS_CANCEL_PURCHASE, &request, [](int32_t, const NetMgr::Message*, bool isSucceed) {
        LogStep(isSucceed ? "取消内购成功" : "取消内购失败");
    });
}

// `reason` is a digit for the kind of failure, a blank, and a text for the player.
void PurchaseFailed(const std::string& reason)
{
    State& s = S();
    if (!std::exchange(s.isPayBegin, false)) return;
    LogStep("支付失败: " + reason);
    std::string words = reason.size() > 2 ? reason.substr(2) : "";
    switch (reason.empty() ? ' ' : reason[0]) {
        case '1':
            AnimMgr::PlayThirdLevelTip(purchaseCancelledText);
            break;
        case '2':
            AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(purchaseFailedText) + " : " + words);
            break;
        case '3':
            AnimMgr::PlayThirdLevelTip(words);
            break;
    }
    EndPurchase();
    Tickets().pending.erase(s.currentItem.ticketId);
    SendCancelPurchase(reason);
    if (const ProductIdData* product = ProductOf(s.currentItem)) {
        ZendraGameCallNative::EventPurchase(*product, Codec::ShortName(s.currentItem.purchaseType), false);
    }
}

// ---- messages from the server

// Removes a delivered ticket. False when its goods were delivered before.
bool FinishTicket(int32_t ticketId)
{
    LogStep(Format("完成订单：{0}", ticketId));
    Tickets().pending.erase(ticketId);
    Tickets().paid.erase(ticketId);
    ZendraGameCallNative::DeleteTicket(Format("{0}", ticketId));
    return ticketId == 0 || Tickets().delivered.insert(ticketId).second;  // payments on the web page have no ticket
}

void Callback_PurchaseSucceed(int32_t, const NetMgr::Message* message, bool)
{
    const auto& delivery = static_cast<const GameProto::Server_send_purchase_rewared&>(*message);
    if (delivery.status() != GameProto::GAME_COMMON_STATUS_SUCCESS) return;
    const auto ticket = int32_t(delivery.ticket_id());
    // A payment may be weeks old, unless its receipt has arrived at the first attempt.
    const bool isLate = !Tickets().pending.contains(ticket) || Tickets().paid.contains(ticket);
    if (!FinishTicket(ticket)) return;
    LinkServerUI::Close();
    PurchaseMgr::Event_Paid().Raise(delivery.recharge_type(), int32_t(delivery.product_id()), isLate);
}

// The server opens the first high-end area together with the player's first purchase.
void Callback_UnlockFirstAdvanceArea(int32_t, const NetMgr::Message*, bool)
{
    MapMgr::UnlockHighEndArea(MapMgr::firstHighEndArea);
    if (UIMgr::IsOpen(UIDef::AdvancedAreaUnlockTipUI)) UIMgr::HideUI(UIDef::AdvancedAreaUnlockTipUI);
}

}  // namespace

void PurchaseMgr::Init()
{
    State& s = S();
    s.CancelAll();
    using Native = ZendraNativeCallGame;
    Native::On("SendVerifyDataToServerSucceed").Add(&s, [](const std::string& info) { SendReceiptFinish(true, info); });
    Native::On("SendVerifyDataToServerFailed").Add(&s, [](const std::string& info) { SendReceiptFinish(false, info); });
    Native::On("PurchaseFailed").Add(&s, PurchaseFailed);
    NetMgr::RegisterServerPushMessage(NetAPIDef::eSTC_GAMESER_NOTIFY_PURCHASE, Callback_PurchaseSucceed);
    NetMgr::RegisterServerPushMessage(NetAPIDef::eSTC_GAMESER_NOTIFY_UNLOCK_FIRST_ADVANCE_AREA,
                                      Callback_UnlockFirstAdvanceArea);
    PurchaseRestore::Init();
}

bool PurchaseMgr::IsPurchasing() { return S().isPurchasing; }
bool PurchaseMgr::IsPayBegin() { return S().isPayBegin; }
bool PurchaseMgr::CanStartPurchase() { return !IsPurchasing() && !IsRestoring(); }
const PurchaseItem& PurchaseMgr::CurrentItem() { return S().currentItem; }

void PurchaseMgr::StartPurchase(Recharge_type purchaseType, int32_t purchaseTypeValue, int32_t productIdentifier,
                                const std::string& detail)
{
    const ProductIdData* product = TableDataMgr::GetSingleProductIdData(productIdentifier);
    if (!product) return Debug::LogErrorFormat("There is no product {0}", productIdentifier);
    PurchaseItem item{purchaseType, purchaseTypeValue, productIdentifier, 0, detail};
    if (CanStartPurchase() && ResumePaidTicket(item)) return;
    const auto wholeYuan = int32_t(product->priceCN);
    // A player who may not pay is told so even while another purchase is under way.
    const bool isAllowed = AntiAddictionMgr::CheckPurchaseAmount(float(wholeYuan));
    if (!CanStartPurchase()) {
        LogStep(IsPurchasing() ? "无法开始内购：上一次内网进行中" : "无法开始内购：正在恢复购买");
        return AnimMgr::PlayThirdLevelTip(IsPurchasing() ? Words::PurchaseUnderWay : Words::RestoringPurchases);
    }
    if (!isAllowed) return;
    LogStep("开始内购：创建订单");
    S().isPurchasing = true;
    S().currentItem = std::move(item);
    LinkServerUI::Open({LinkServerEnum::Shop_BuyObject, {}});

    Thirdparty_pay_flag_request request;
    request.set_package(GameConfig::Get().PackageName);
    Ask<Thirdparty_pay_flag_response>(NetAPIDef::eCTS_LOGIN_GET_THIRD_PAY_FLAG, request, RequestPayKindFinish);
}

void PurchaseMgr::StartPurchase(const PurchaseData& goods)
{
    StartPurchase(RECHARGE_TYPE_NORMAL, goods.id, goods.productId);
}

void PurchaseMgr::EnterGame()
{
    std::set<std::string> known{""};  // an empty id is an error, like a repeated one
    std::string products;
    for (const ProductIdData* row : TableDataMgr::GetAllProductIdDatas()) {
        if (!known.insert(row->productId).second) {
            Debug::LogError("充值码表数据填写有误，请检查");
            continue;
        }
        products += (products.empty() ? "" : ",") + row->productId;
    }
    Debug::LogFormat("这里打印的是所有的产品ID:{0}", products);
    BeginRestore(false);
    ZendraGameCallNative::EnterGame(PlayerData::UserID(), PlayerData::Level(), PlayerData::UserName(),
                                    GameServers::Get().WebServer, products, GameConfig::Get().IsSandbox());
}
