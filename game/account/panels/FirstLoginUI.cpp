#include "game/account/panels/FirstLoginUI.h"

#include <game_data.pb.h>

#include "game/account/LoginUIModel.h"
#include "game/account/panels/SignInButtons.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/net/GameServers.h"

FIELDS(FirstLoginUI, Component, accountLoginBtn, guestBtn, guestButtonText, signInButtons)

void FirstLoginUI::Created()
{
    guestBtn->click.Add(this, [this] {
        if (isNew) AnalyticsModel::UserDefineEvent(SelfEvent::GUEST_REGISTRATION);
        LoginUIModel::PlayAsGuest();
    });
    signInButtons->Event_Chosen.Add(this, [this](GameProto::Platform_type platform) {
        bool isApple = platform == GameProto::PLATFORM_TYPE_APPLE;
        SelfEvent event = isApple ? SelfEvent::APPLE_REGISTRATION : SelfEvent::THIRDPARTY_REGISTRATION;
        if (isNew) AnalyticsModel::UserDefineEvent(event);
        ZendraGameCallNative::ThirdpartyAuthorize(ThirdPartyAuthorizationPurpose::RegisterOrLogin, platform);
    });
}

// People who review the game for a store can always play as guests, or log in with a name and password of ours.
void FirstLoginUI::Enabled()
{
    bool isReview = GameServers::Get().RedirectToReview;
    accountLoginBtn->node->SetActive(isReview);
    guestBtn->node->SetActive(isReview || ZendraGameCallNative::GetChannelLoginType() == ChannelLogin::GuestsToo);
    constexpr int32_t playAsGuest = 20300003, myIsland = 20300106;
    guestButtonText->SetText(LoginUIModel::HasGuestIsland() ? myIsland : playAsGuest);
}
