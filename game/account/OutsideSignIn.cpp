#include "engine/assets/Json.h"
#include "engine/Names.h"
#include "game/account/LoginUIModel.h"
#include "game/core/Debug.h"
#include "game/features/profile/UserInforModel.h"
#include "game/native/ZendraNativeCallGame.h"
#include "game/net/panels/LinkServerUI.h"
#include "game/presentation/AnimMgr.h"

using Purpose = ThirdPartyAuthorizationPurpose;

// Hears from the device's system how the player's sign-in with an outside platform has ended. Then LoginUIModel logs in
// with the account or links it, or the profile takes over its picture.
class OutsideSignIn : public Component {
public:
    void Created() override;
};
COMPONENT(OutsideSignIn)

namespace {

void SignInEnds()
{
    LinkServerUI::Close();
    ZendraNativeCallGame::LatestSignIn().isUnderWay = false;
}

void ThirdpartyAuthorizeFailed(const std::string& reason)
{
    Debug::Log("第三方平台授权失败: " + reason);
    SignInEnds();
    ZendraNativeCallGame::Event_ThirdpartyFailed().Raise();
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
        AnimMgr::PlayThirdLevelTip(signInFailed);
        return ThirdpartyAuthorizeFailed("no account in the answer");
    }
    Debug::Log("第三方平台授权成功");
    SignInEnds();
    const auto& signIn = ZendraNativeCallGame::LatestSignIn();
    if (signIn.purpose == Purpose::UpdateURL) return UserInforModel::ProcessThirdPartyAvatarSuccess(who);
    LoginUIModel::ThirdPartyAuthorizationCallBack(signIn.purpose, signIn.type, who);
}

void NativeSwitchAccount(const std::string&)
{
    LoginUIModel::SignOut();
    ZendraGameCallNative::ThirdpartyAuthorize(Purpose::RegisterOrLogin, ZendraGameCallNative::GetChannelID());
}

}  // namespace

void OutsideSignIn::Created()
{
    ZendraNativeCallGame::On("ThirdpartyAuthorizeSucceed").Add(this, ThirdpartyAuthorizeSucceed);
    ZendraNativeCallGame::On("ThirdpartyAuthorizeFailed").Add(this, ThirdpartyAuthorizeFailed);
    ZendraNativeCallGame::On("NativeSwitchAccount").Add(this, NativeSwitchAccount);
}
