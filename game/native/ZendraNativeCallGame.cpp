#include "game/native/ZendraNativeCallGame.h"

#include <game_data.pb.h>

#include "engine/assets/Json.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/core/Text.h"
#include "engine/desktop/Device.h"
#include "engine/scene/Fields.h"
#include "game/account/LoginUIModel.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/boot/GameMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/AllActivityUICtrl.h"
#include "game/features/alliance/LeagueUICtrl.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/shop/ShopUICtrl.h"
#include "game/features/social/LeaderboardUI.h"
#include "game/features/social/UserInforModel.h"
#include "game/map/MapMgr.h"
#include "game/map/unlock/AdvancedAreaUnlockTipUICtrl.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using engine::Format;
using Purpose = ThirdPartyAuthorizationPurpose;

FIELDS(ZendraNativeCallGame, Component)

namespace {

struct State {
    engine::Event<> thirdpartyFailed;
    std::map<std::string, engine::Event<const std::string&>> waiting;
    Purpose purpose{};
    GameProto::Platform_type type{};
    bool blockDeepLink = false;
    std::string pendingActivity;
};
engine::PerGame<State> S;

// ---- signing in

void SignInEnds()
{
    LinkServerUI::Close();
    GameMgr::SetIsBindingThirdpartyAccount(false);
}

void ThirdpartyAuthorizeFailed(const std::string& reason)
{
    Debug::Log("第三方平台授权失败: " + reason);
    SignInEnds();
    S().thirdpartyFailed.Raise();
}

// The id is all that proves who signs in, so it never stands in the log.
void ThirdpartyAuthorizeSucceed(const std::string& result)
{
    ThirdpartyAuthorizeData who;
    try {
        who = engine::FromJson<ThirdpartyAuthorizeData>(result);
    } catch (const engine::JsonError&) {
        who = {};
    }
    if (who.id.empty()) {
        AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(20600011));
        return ThirdpartyAuthorizeFailed("no account in the answer");
    }
    Debug::Log("第三方平台授权成功");
    SignInEnds();
    if (S().purpose == Purpose::UpdateURL) return UserInforModel::ProcessThirdPartyAvatarSuccess(who);
    LoginUIModel::ThirdPartyAuthorizationCallBack(S().purpose, S().type, who);
}

void NativeSwitchAccount(const std::string&)
{
    LoginUIModel::SignOut();
    ZendraGameCallNative::ThirdpartyAuthorize(Purpose::RegisterOrLogin, ZendraGameCallNative::GetChannelID());
}

// ---- links from outside

struct Link {
    std::string_view panel;
    int32_t fromLevel = 0;
};

// Only what a player could open from the island with one tap: whoever writes a link is a stranger.
constexpr Link links[] = {
    {UIDef::MainUI},        {UIDef::SettingUI},          {UIDef::VIPUI},     {UIDef::HandbookUI},
    {UIDef::ShopUI, 2},     {UIDef::ChapterSelectUI, 5}, {UIDef::MailUI, 6}, {UIDef::LeaderboardUI, 6},
    {UIDef::PlunderUI, 10}, {UIDef::LeagueUI, 10},
};

// The offer to open an area, once the player's dragons are strong enough for it.
void GotoArea(int32_t id)
{
    const MapUnlockData* area = TableDataMgr::GetSingleMapUnlockData(id);
    if (!area || !MapMgr::IsUnlockHighEndArea(id) || MapMgr::BiologicalPower() < area->count) return;
    auto* panel = UIMgr::ShowUI<AdvancedAreaUnlockTipUICtrl>(UIDef::AdvancedAreaUnlockTipUI);
    if (panel) panel->InitData(*area);
}

// "ShopUI,4" names a page too.
void GotoUI(const std::string& text)
{
    if (S().blockDeepLink || !OnIsland() || WorldWarMgr::IsOpen() || !GameMgr::IsOnline()) return;
    std::vector<std::string> parts = engine::text::Split(text, ',');
    int32_t number = parts.size() > 1 ? engine::text::ToInt(parts[1]).value_or(0) : 0;
    if (parts[0] == UIDef::AdvancedAreaUnlockTipUI) return GotoArea(number);
    const Link* link = std::ranges::find(links, std::string_view(parts[0]), &Link::panel);
    if (link == std::end(links)) return Debug::LogWarningFormat("No link leads to {0}", parts[0]);
    if (PlayerData::Level() < link->fromLevel) return;
    if (link->panel == UIDef::MainUI) return UIMgr::BackwardToUI(UIDef::MainUI);
    if (link->panel == UIDef::ChapterSelectUI) UIMgr::HideUI(UIDef::MainUI);
    if (link->panel == UIDef::ShopUI) return ShopUICtrl::Open(ShopTag(number));
    UIBase* panel = UIMgr::ShowUI(link->panel);
    if (auto* board = dynamic_cast<LeaderboardUI*>(panel)) board->ShowRank(GameProto::RANK_TYPE(number));
    if (auto* league = dynamic_cast<LeagueUICtrl*>(panel)) league->ShowPanel(LeagueUICtrl::JoinedLabel(number));
}

// Whoever comes by a link has just started the game: it waits for the list.
void GotoActivity(const std::string& id)
{
    constexpr int32_t fromLevel = 6;
    if (S().blockDeepLink) return;
    if (ActivityTaskUIModel::UntimedActivityData().empty()) {
        S().pendingActivity = id;
    } else if (OnIsland() && PlayerData::Level() >= fromLevel) {
        AllActivityUICtrl::OpenActivity(engine::text::ToInt(id).value_or(0));
    }
}

// ---- what is answered here

struct Callback {
    std::string_view method;
    void (*run)(const std::string& text);
};

constexpr Callback callbacks[] = {
    {"ThirdpartyAuthorizeSucceed", ThirdpartyAuthorizeSucceed},
    {"ThirdpartyAuthorizeFailed", ThirdpartyAuthorizeFailed},
    {"NativeSwitchAccount", NativeSwitchAccount},
    {"GotoUI", GotoUI},
    {"NativeLog", [](const std::string& text) { Debug::Log("", "NativeLog", text); }},
    {"QuitApplication", [](const std::string&) { engine::Device::Quit(); }},
    {"GotoActivity", GotoActivity},
};

}  // namespace

void ZendraNativeCallGame::Created()
{
    AnalyticsModel::AnalyticsInit();
    UIMgr::SetNativeQuitDialog(ZendraGameCallNative::ShowNativeQuitDialog);
    ActivityTaskUIModel::Event_LoadGameDataOver().Add(this, [] {
        if (!S().pendingActivity.empty()) GotoActivity(std::exchange(S().pendingActivity, {}));
    });
}

void ZendraNativeCallGame::Call(std::string_view method, const std::string& text)
{
    const Callback* callback = std::ranges::find(callbacks, method, &Callback::method);
    if (callback != std::end(callbacks)) callback->run(text);
    On(std::string(method)).Raise(text);
}

engine::Event<const std::string&>& ZendraNativeCallGame::On(const std::string& method) { return S().waiting[method]; }

engine::Event<>& ZendraNativeCallGame::Event_ThirdpartyFailed() { return S().thirdpartyFailed; }

void ZendraNativeCallGame::ExpectSignIn(Purpose purpose, GameProto::Platform_type type)
{
    S().purpose = purpose;
    S().type = type;
}

void ZendraNativeCallGame::SetBlockDeepLink(bool block) { S().blockDeepLink = block; }
