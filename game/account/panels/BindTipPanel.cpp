#include "game/account/panels/BindTipPanel.h"

#include <game_data.pb.h>

#include "game/account/LoginUIModel.h"
#include "game/account/panels/SignInButtons.h"
#include "game/analytics/AnalyticsModel.h"

FIELDS(BindTipPanel, Component, closeButton, signInButtons)

void BindTipPanel::Created()
{
    auto close = [this] { node->SetActive(false); };
    closeButton->click.Add(this, close);
    LoginUIModel::Event_BindThirdpartySucceed().Add(this, [close](GameProto::Platform_type) { close(); });
    signInButtons->Event_Chosen.Add(this, [](GameProto::Platform_type platform) {
        bool isApple = platform == GameProto::PLATFORM_TYPE_APPLE;
        AnalyticsModel::UserDefineEvent(isApple ? SelfEvent::APPLE_BIND : SelfEvent::THIRDPARTY_BIND);
        ZendraGameCallNative::ThirdpartyAuthorize(ThirdPartyAuthorizationPurpose::Bind, platform);
    });
}
