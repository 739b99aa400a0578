#include "game/boot/GameControl.h"

#include "engine/assets/Json.h"
#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/desktop/Device.h"
#include "game/account/LoginUIModel.h"
#include "game/account/panels/AgreementUICtrl.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/boot/GameMgr.h"
#include "game/boot/panels/UrgentAnnouncementUICtrl.h"
#include "game/core/Debug.h"
#include "game/core/GameConfig.h"
#include "game/core/GlobalVariable.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/GameServers.h"
#include "game/net/NetMgr.h"
#include "game/net/WebServiceUtil.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/dialogs/InformUI.h"
#include "game/ui/dialogs/UpdateVersionUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using engine::Device, engine::Http, engine::HttpCall, engine::Json, engine::JsonError, engine::Resources,
    engine::TextAsset;

namespace {

struct State : Owner {
    bool firstTimeRequestGameControl = true;
    bool isGameControlPassed = false;
    std::optional<HttpCall> gameControlRequest;
    RoutineHandle nextAttempt;
    double askedAt = 0;         // real time of the latest request
    int32_t reconnections = 0;  // attempts since the last quiet minute
    std::string tunnelID;       // "index" in the web server's answer, sent with every login
    std::vector<int32_t> collectLogUserList;
    bool accountLoginSwitch = false, identityAuthenticationSwitch = false;
    std::vector<std::string> loginWhiteList;
};
PerGame<State> S;

Routine AskAfter(double pause)
{
    co_await RealSeconds{pause};
    while (GameMgr::HasLostNetwork()) co_await NextFrame();  // the request would fail at once
    GameControl::RequestGameControl();
}

void ReturnToLogin() { UIMgr::IsOpen(UIDef::LoginUI) ? UIMgr::BackwardToUI(UIDef::LoginUI) : GameMgr::EndGame(); }

constexpr int32_t unreachableText = 30700010, unreadableAnswerText = 30700011;
constexpr int32_t newsTitle = 20000029;
constexpr int32_t updateTitle = 30500001, updateText = 30500002, updateButtonText = 30500003;

void Fail(int32_t text, const std::string& detail)
{
    const bool isAnswered = text == unreadableAnswerText;
    Debug::LogError((isAnswered ? "解析版本控制Json异常 : " : "请求版本控制异常 : ") + detail);
    AnalyticsModel::UserErrorEvent(SelfEvent::GAME_CLICENT_RUN_EX, Format("{0}:{1} game control failed:{2}",
                                                                          ZendraGameCallNative::GetCountryShortName(),
                                                                          isAnswered ? "Parse" : "Fetch", detail));
    if (auto* panel = UIMgr::ShowUI<InformUI>(UIDef::InformUI)) {
        panel->SetDetail("VersionControl", L10NMgr::GetText(text) + ":" + detail, GameControl::RequestGameControl);
    }
}

void ShowUrgentAnnouncement(const Json& status)
{
    GameMgr::StopReconnecting();
    Debug::Log("ShowAnnouncement", LogFontSize::Big, "green");
    auto content = status.Get<std::string>(L10NMgr::Choose("Cn_announce", "En_announce"), "");
    if (auto* panel = UIMgr::ShowUI<UrgentAnnouncementUICtrl>(UIDef::UrgentAnnouncementUI)) {
        panel->SetContent(L10NMgr::GetText(newsTitle), content, GameControl::RequestGameControl);
    }
}

void DemandUpdate(const std::string& address)
{
    GameMgr::StopReconnecting();
    auto* panel = UIMgr::ShowUI<InformUI>(UIDef::InformUI);
    if (!panel) return;
    panel->SetDetail(L10NMgr::GetText(updateTitle), L10NMgr::GetText(updateText), L10NMgr::GetText(updateButtonText),
                     [address] { Device::OpenAddress(address); });
}

void ContinueWith(const Json& servers)
{
    try {
        GameServers::Get().ParseServerInfo(servers, Device::Get().gameVersion);
    } catch (const std::exception& error) {
        return Fail(unreadableAnswerText, error.what());
    }
    GameMgr::RequestAnnouncement();
}

void OfferUpdate(const std::string& address, const Json& servers)
{
    if (auto* panel = UIMgr::ShowUI<UpdateVersionUI>(UIDef::UpdateVersionUI)) {
        panel->ShowUI([address] { Device::OpenAddress(address); }, [servers] { ContinueWith(servers); });
    }
}

std::vector<int32_t> ReadUsers(const std::string& ids)
{
    std::vector<int32_t> users;
    for (const std::string& id : engine::text::Split(ids, ',')) {
        if (id.empty()) continue;
        auto user = engine::text::ToInt(engine::text::Trim(id));
        if (!user) throw JsonError(id + " is no user");
        users.push_back(*user);
    }
    return users;
}

// Reads the web server's answer. Returns the servers to play on, or nullopt when the player first has to read an
// announcement or decide about an update.
std::optional<Json> Decide(const Json& reply)
{
    State& s = S();
    const Json* address = reply.Find("connect_addr");
    Json servers = address && address->GetKind() == Json::Kind::Object ? *address : Json();
    if (const Json* resources = reply.Find("new_resource")) servers["new_resource"] = *resources;
    if (const Json* index = reply.Find("index")) {
        s.tunnelID = index->GetKind() == Json::Kind::Text ? index->As<std::string>() : index->ToText();
    }
    for (int32_t user : ReadUsers(reply.Get<std::string>("user_id_list", ""))) {
        s.collectLogUserList.push_back(user);  // in addition to those of earlier answers
    }
    if (reply.Find("account_login_switch")) {
        s.accountLoginSwitch = reply.Get<bool>("account_login_switch");
        auto names = reply.Get<std::string>("login_white_list", "");
        if (!names.empty()) s.loginWhiteList = engine::text::Split(names, ',');
        std::erase(s.loginWhiteList, "");
    }
    s.identityAuthenticationSwitch = reply.Get<bool>("identity_authentication_switch", s.identityAuthenticationSwitch);

    if (reply.Get<bool>("control_status")) {
        ShowUrgentAnnouncement(reply);
        return {};
    }
    const std::string& current = Device::Get().gameVersion;
    auto lowest = reply.Get<std::string>("limit_num");
    auto underReview = reply.Get<std::string>("review_num");
    auto latest = reply.Get<std::string>("latest_version", "");
    auto store = reply.Get<std::string>("update_url", "");
    if (!GameConfig::VersionCompare(current, lowest)) {
        DemandUpdate(store);
        return {};
    }
    s.isGameControlPassed = true;
    bool& redirectToReview = GameServers::Get().RedirectToReview;
    redirectToReview = GameConfig::VersionCompare(current, underReview);
    bool isLatest = redirectToReview || latest.empty() || GameConfig::VersionCompare(current, latest);
    if (isLatest || GameMgr::IsAutoReconnecting()) return servers;
    OfferUpdate(store, servers);
    return {};
}

}  // namespace

bool GameControl::IsGameControlPassed() { return S().isGameControlPassed; }
const std::string& GameControl::TunnelID() { return S().tunnelID; }
bool GameControl::AccountLoginSwitch() { return S().accountLoginSwitch; }
const std::vector<std::string>& GameControl::LoginWhiteList() { return S().loginWhiteList; }
bool GameControl::IdentityAuthenticationSwitch() { return S().identityAuthenticationSwitch; }

bool GameControl::CollectsLogOf(int32_t user)
{
    const auto& users = S().collectLogUserList;
    return std::find(users.begin(), users.end(), user) != users.end();
}

void GameControl::RequestGameControl()
{
    State& s = S();
    CancelReqeustGameControl();
    s.askedAt = Time::RealTime();
    if (!std::exchange(s.firstTimeRequestGameControl, false) && !GameMgr::IsAutoReconnecting()) ReturnToLogin();
    s.isGameControlPassed = GameServers::Get().RedirectToReview = false;
    // Not while reconnecting: the player still acts on the island, and in the state LoginModel nothing would be saved.
    if (!GameMgr::IsAutoReconnecting()) GlobalVariable::SetGameState(GameState::LoginModel);
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::BeforeLogin);

    if (auto config = Resources::Load<TextAsset>("config/config")) Debug::Log(config->text);
    std::string address = GameServers::GetWebServiceURL(
        GameServers::Get().WebServerToAsk(), "control?packId=" + Http::Escape(GameConfig::Get().PackageName));
    LoginUIModel::ChangeLoadingSliderTextType(LoadingSliderTextType::RequestVersionControl);
    Debug::Log("请求游戏版本控制信息：" + address);
    auto ask = [address] {
        S().gameControlRequest = WebServiceUtil::HttpWebRequestAsync(address, RequestGameControlCallback);
    };
    if (PlayerProfile::LoadUserAgreement()) return ask();
    if (auto* panel = UIMgr::ShowUI<AgreementUICtrl>(UIDef::UserAgreementUI)) panel->SetCallback(ask);
}

void GameControl::RequestAgainSoon()
{
    State& s = S();
    if (Time::RealTime() - s.askedAt > 60) s.reconnections = 0;
    // The pauses end at two seconds, because AutoReconnectUI gives up after 15.
    s.nextAttempt = s.Run(AskAfter(NetMgr::PauseAfter(std::min(s.reconnections++, 2))));
}

void GameControl::CancelReqeustGameControl()
{
    S().nextAttempt.Stop();
    if (auto request = std::exchange(S().gameControlRequest, std::nullopt)) request->Abort();
}

void GameControl::RequestGameControlCallback(bool isSucceed, const std::string& result)
{
    Debug::Log(result);
    if (!isSucceed) return Fail(unreachableText, result);
    std::optional<Json> servers;
    try {
        servers = Decide(Json::Parse(result));
    } catch (const std::exception& error) {
        return Fail(unreadableAnswerText, error.what());
    }
    if (servers) ContinueWith(*servers);
}
