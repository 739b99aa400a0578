#include "game/account/panels/TipLoginPanel.h"

#include "game/native/ZendraGameCallNative.h"

FIELDS(TipLoginPanel, Component, thirdpartyLoginButton, tipLoginText)

void TipLoginPanel::Started()
{
    Tweens::To(tipLoginText->node, Scale, 1.2f, 1).Loops(-1, Loop::BackAndForth);
    Tweens::To(tipLoginText, Alpha, 0.7f, 1).Loops(-1, Loop::BackAndForth);
}

void TipLoginPanel::SignIn()
{
    ZendraGameCallNative::ThirdpartyAuthorize(ThirdPartyAuthorizationPurpose::RegisterOrLogin,
                                              ZendraGameCallNative::GetChannelID());
}
