#include "game/native/ZendraNativeCallGame.h"

#include <game_data.pb.h>

#include "engine/assets/Json.h"
#include "engine/core/Format.h"
#include "engine/core/Game.h"
#include "engine/desktop/Device.h"
#include "engine/scene/Fields.h"
#include "game/account/LoginUIModel.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/boot/GameMgr.h"
#include "game/core/Debug.h"
#include "game/features/profile/UserInforModel.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/L10NMgr.h"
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

// The id alone proves who signs in, so it must not get into the log.
void ThirdpartyAuthorizeSucceed(const std::string& result)
{
    ThirdpartyAuthorizeData who;
    try {
        who = engine::FromJson<ThirdpartyAuthorizeData>(result);
    } catch (const engine::JsonError&) {
        who = {};
    }
    if (who.id.empty()) {
        constexpr int32_t signInFailed = 20600011;
        AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(signInFailed));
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

// ---- the calls that are handled here

struct Callback {
    std::string_view method;
    void (*run)(const std::string& text);
};

constexpr Callback callbacks[] = {
    {"ThirdpartyAuthorizeSucceed", ThirdpartyAuthorizeSucceed},
    {"ThirdpartyAuthorizeFailed", ThirdpartyAuthorizeFailed},
    {"NativeSwitchAccount", NativeSwitchAccount},
    {"NativeLog", [](const std::string& text) { Debug::Log("", "NativeLog", text); }},
    {"QuitApplication", [](const std::string&) { engine::Device::Quit(); }},
};

}  // namespace

void ZendraNativeCallGame::Created()
{
    AnalyticsModel::AnalyticsInit();
    UIMgr::SetNativeQuitDialog(ZendraGameCallNative::ShowNativeQuitDialog);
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
