#include "game/native/ZendraGameCallNative.h"

#include <game_data.pb.h>
#include <recharge.pb.h>

#include "engine/assets/Json.h"
#include "engine/assets/Settings.h"
#include "engine/core/ActionQueue.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/net/Http.h"
#include "game/analytics/ReportedEvents.h"
#include "game/core/HashUtil.h"
#include "game/core/Timer.h"
#include "game/core/TimerMgr.h"
#include "game/native/DesktopNative.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/GameServers.h"
#include "game/net/NetMgr.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/proto/Codec.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/ShopRows.h"
#include "game/tables/Words.h"
#include "game/ui/dialogs/ConfirmUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using engine::Device;
using engine::Format;
using Payment = DesktopNative::Payment;

namespace {

engine::PerGame<DesktopNative> desktop;
// For each ticket the next attempt to send its receipt to the web server.
engine::PerGame<std::map<std::string, DelayAction>> nextAttempts;
engine::PerGame<std::vector<DelayAction>> notifications;  // that are not due yet

constexpr int32_t paymentQuestion = 31500024, shop = 25500030;  // ids of texts

// Calls the game back asynchronously, after the call that it answers has returned.
void Answer(const char* method, const std::string& text = {})
{
    engine::ActionQueue::Engine().Post([method, text] { ZendraNativeCallGame::Call(method, text); });
}

void Report(const std::string& name, std::vector<std::pair<std::string, std::string>> values)
{
    ReportedEvents::Add({ReportTo::Platform, name, std::move(values)});
}

std::string Text(bool is) { return is ? "true" : "false"; }

// ---- tickets that are paid but not finished. Like a real store, this one keeps them even if the game crashes

constexpr const char* ticketsKey = "DesktopStoreTickets";
using Tickets = std::map<std::string, std::string>;  // ticket -> receipt

Tickets PaidTickets()
{
    Tickets tickets;
    for (const std::string& ticket : engine::text::Split(engine::Settings::GetText(ticketsKey), ',')) {
        size_t receipt = ticket.find(':');
        if (receipt != ticket.npos) tickets[ticket.substr(0, receipt)] = ticket.substr(receipt + 1);
    }
    return tickets;
}

void KeepTickets(const Tickets& tickets)
{
    std::string all;
    for (const auto& [ticket, receipt] : tickets) all += (all.empty() ? "" : ",") + ticket + ":" + receipt;
    engine::Settings::Set(ticketsKey, all);
    engine::Settings::Save();
}

void TryAgainLater(const std::string& ticket, int32_t attempt);

// Sends a ticket's receipt to the web server. The game is told the result of the first attempt, with the answer's
// status as text. While the web server cannot be reached, the store goes on trying by itself.
void SendReceipt(const std::string& ticket, const std::string& receipt, int32_t attempt = 0)
{
    using namespace RechargeProto;
    Web_verification_request verification;
    verification.set_ticket_id(ticket);
    verification.set_receipt(receipt);
    engine::HttpRequest request;
    request.address = GameServers::Get().GetWebServiceURL("receipt");
    request.method = engine::HttpRequest::Method::Post;
    request.body = Codec::Encode(verification);
    engine::HttpCall call = engine::Http::Send(std::move(request), [=](const engine::HttpAnswer& answer) {
        auto reply = Codec::Parse<Web_verification_response>(answer.bytes);
        bool isAnswered = answer.Succeeded() && reply;
        if (!isAnswered) TryAgainLater(ticket, attempt);
        if (attempt > 0) return;
        bool isReceived = isAnswered && reply->status() == WEB_VERIFICATION_STATUS_DATA_RECEIVED;
        ZendraNativeCallGame::Call(isReceived ? "SendVerifyDataToServerSucceed" : "SendVerifyDataToServerFailed",
                                   Format("{0}", isAnswered ? int32_t(reply->status()) : answer.status));
    });
    if (call.Started()) return;  // else the callback never comes
    TryAgainLater(ticket, attempt);
    if (attempt == 0) Answer("SendVerifyDataToServerFailed", "0");
}

void TryAgainLater(const std::string& ticket, int32_t attempt)
{
    // A restore may have sent the receipt again meanwhile. Only the latest series of attempts goes on.
    DelayAction& next = nextAttempts()[ticket];
    Timer::Remove(next);
    next = Timer::AddDelayFunc(float(NetMgr::PauseAfter(attempt + 1)), [ticket, attempt] {
        Tickets tickets = PaidTickets();
        if (auto paid = tickets.find(ticket); paid != tickets.end()) SendReceipt(ticket, paid->second, attempt + 1);
    });
}

void TellUnfinishedTickets()
{
    std::string all;
    for (const auto& [ticket, receipt] : PaidTickets()) all += (all.empty() ? "" : ",") + ticket;
    all.empty() ? Answer("HasZeroUnFinishedPurchase") : Answer("CheckUnFinishedTickets", all);
}

// The account of this desktop. Players of earlier versions have the device's id in it, which changes when they install
// the system anew or take the game's folder to another computer. So the account's id is stored at the first sign-in.
std::string OwnAccount()
{
    std::string id = PlayerProfile::LoadStringValue(PlayerProfile::KeyDesktopAccount);
    if (id.empty()) id = PlayerProfile::LoadDesktopAccount().value_or("desktop-" + Device::Get().id);
    PlayerProfile::SaveStringValue(PlayerProfile::KeyDesktopAccount, id);
    return engine::Json::Object({{"id", id}, {"url", ""}, {"name", ""}}).ToText();
}

}  // namespace

DesktopNative::DesktopNative() : channelID(GameProto::PLATFORM_TYPE_WECHAT) {}
DesktopNative& DesktopNative::Get() { return desktop(); }

std::string DesktopNative::Receipt(const std::string& ticketMessage, const std::string& productIdentifier)
{
    return HashUtil::ComputeMD5WithString(ticketMessage + "/" + productIdentifier);
}

// ---- the channel

GameProto::Platform_type ZendraGameCallNative::GetChannelID() { return desktop().channelID; }
ChannelLogin ZendraGameCallNative::GetChannelLoginType() { return desktop().channelLoginType; }
bool ZendraGameCallNative::UseChannelAntiAddictionAndRealName() { return desktop().appliesRulesForMinors; }

// ---- outside accounts

void ZendraGameCallNative::ThirdpartyAuthorize(ThirdPartyAuthorizationPurpose purpose, GameProto::Platform_type type)
{
    LinkServerUI::Open({LinkServerEnum::Wait_Thirdparty, {}});
    ZendraNativeCallGame::LatestSignIn() = {purpose, type, true};
    const std::string who = desktop().signsIn ? *desktop().signsIn : OwnAccount();
    who.empty() ? Answer("ThirdpartyAuthorizeFailed", "refused") : Answer("ThirdpartyAuthorizeSucceed", who);
}

bool ZendraGameCallNative::CanAutoLogin(const std::string&) { return desktop().canAutoLogin; }

void ZendraGameCallNative::CreateRole(const std::string& uid, const std::string& name)
{
    Report("createRole", {{"uid", uid}, {"name", name}});
}

void ZendraGameCallNative::Logout() { Report("logout", {}); }

// ---- the store

void ZendraGameCallNative::EnterGame(int32_t uid, int32_t level, const std::string& playerName, const std::string&,
                                     const std::string&, bool)
{
    Report("enterGame", {{"uid", Format("{0}", uid)}, {"level", Format("{0}", level)}, {"playerName", playerName}});
    TellUnfinishedTickets();
}

void ZendraGameCallNative::RestorePurchase() { TellUnfinishedTickets(); }

// Stores the payment before anything else, so that it cannot be lost.
static void Pay(const std::string& ticketId, const std::string& receipt)
{
    Tickets tickets = PaidTickets();
    tickets[ticketId] = receipt;
    KeepTickets(tickets);
    ZendraGameCallNative::ContinueTicket(ticketId);
}

void ZendraGameCallNative::Purchase(const std::string& ticketId, const std::string& productIdentifier,
                                    const std::string& productDetailInfo)
{
    if (desktop().payment == Payment::Cancelled) return Answer("PurchaseFailed", "1");
    engine::Json detail = engine::Json::TryParse(productDetailInfo).value_or(engine::Json());
    std::string receipt = DesktopNative::Receipt(detail.Get<std::string>("ticketMessage", ""), productIdentifier);
    auto* question = desktop().asksBeforePaying ? UIMgr::ShowUI<ConfirmUI>(UIDef::ConfirmUI) : nullptr;
    if (!question) return Pay(ticketId, receipt);
    question->SetContentText(paymentQuestion, detail.Get<std::string>("desc", ""), detail.Get<double>("price", 0));
    question->SetTitleText(shop);
    question->SetYesButtonText(Words::Yes);
    question->SetNoButtonText(Words::Cancel);
    question->RestYesButton(1);  // it appears under the finger, before the player has read the price
    question->SetCallback([ticketId, receipt](bool yes) {
        if (yes) return Pay(ticketId, receipt);
        Answer("PurchaseFailed", "1");
    });
}

void ZendraGameCallNative::ContinueTicket(const std::string& ticketId)
{
    Tickets tickets = PaidTickets();
    auto ticket = tickets.find(ticketId);
    if (desktop().payment == Payment::NotVerified || ticket == tickets.end()) {
        return Answer("SendVerifyDataToServerFailed", "0");
    }
    SendReceipt(ticketId, ticket->second);
}

void ZendraGameCallNative::DeleteTicket(const std::string& ticketId)
{
    Tickets tickets = PaidTickets();
    if (tickets.erase(ticketId)) KeepTickets(tickets);
}

bool ZendraGameCallNative::IsRateEnabled() { return desktop().isRateEnabled; }
void ZendraGameCallNative::GoToRate() { desktop().ratings++; }

// ---- the device

bool ZendraGameCallNative::ShowNativeQuitDialog() { return false; }  // a desktop has none

void ZendraGameCallNative::AddLocalNotication(const std::string& content, int32_t seconds, int32_t latest)
{
    notifications().push_back(Timer::AddDelayFunc(float(seconds), [content, last = TimerMgr::GetSeconds() + latest] {
        if (TimerMgr::GetSeconds() <= last) Device::Notify(content);
    }));
}

void ZendraGameCallNative::CancelLocalNotications()
{
    for (DelayAction notification : std::exchange(notifications(), {})) Timer::Remove(notification);
}

std::string ZendraGameCallNative::GetPushToken() { return desktop().pushToken; }
std::string ZendraGameCallNative::GetCountryShortName() { return Device::Get().country; }
std::string ZendraGameCallNative::GetDeviceLanguage() { return Device::Get().language; }
std::string ZendraGameCallNative::GetDeviceInfo() { return Device::Get().model + "-" + Device::Get().system; }

// A desktop has no advertising id (OAID) and no IMEI.
std::string ZendraGameCallNative::GetOAID() { return {}; }
std::string ZendraGameCallNative::GetIMEIId() { return {}; }
std::string ZendraGameCallNative::GetEquipmentTag()
{
    const std::string advertisingId;
    return Format("|||{0}|{1}|", advertisingId, Device::Get().id);  // the first two of the four fields are always empty
}

// ---- reports

void ZendraGameCallNative::EventRegister(GameProto::Platform_type platform, bool isSuccess)
{
    Report("eventRegister", {{"platform", Codec::ShortName(platform)}, {"isSuccess", Text(isSuccess)}});
}

void ZendraGameCallNative::EventLogin(GameProto::Platform_type platform, bool isSuccess)
{
    Report("eventLogin", {{"platform", Codec::ShortName(platform)}, {"isSuccess", Text(isSuccess)}});
}

void ZendraGameCallNative::EventSetUserId(int32_t uid) { Report("eventSetUserId", {{"uid", Format("{0}", uid)}}); }

void ZendraGameCallNative::EventPurchase(const ProductIdData& product, const std::string& itemType, bool isSuccess)
{
    Report("eventPurchase", {{"itemName", Format("{0}", product.id)},
                             {"itemType", itemType},
                             {"itemId", product.productId},
                             {"itemPrice", Format("{0}", product.priceCN)},
                             {"isSuccess", Text(isSuccess)}});
}

void ZendraGameCallNative::EventUserLevelUpgrade(int32_t level)
{
    Report("eventUserLevelUpgrade", {{"level", Format("{0}", level)}});
}

void ZendraGameCallNative::EventCompleteTutorial(const std::string& tutorialName)
{
    Report("eventCompleteTutorial", {{"tutorialName", tutorialName}});
}

void ZendraGameCallNative::EventTouTiaoCustomizeEvent(const std::string& eventName, const std::string& paramName,
                                                      const std::string& paramValue)
{
    Report(eventName, {{paramName, paramValue}});
}
