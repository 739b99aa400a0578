#include "game/account/panels/AgreementUICtrl.h"

#include "engine/desktop/Device.h"
#include "game/storage/PlayerProfile.h"

COMPONENT(AgreementUICtrl)

// Ids of texts.
constexpr int32_t userAgreement = 30900010, userAgreementContent = 30900011;
constexpr int32_t privacyPolicy = 30900006, privacyPolicyContent = 30900007;

void AgreementUICtrl::OnCreate()
{
    toUserAgreementButton->click.Add(this, [this] { ShowDetail(userAgreement, userAgreementContent); });
    toPrivacyAgreementButton->click.Add(this, [this] { ShowDetail(privacyPolicy, privacyPolicyContent); });
    backButton->click.Add(this, [this] { ShowBrief(true); });
    for (Button* button : {briefAgreeButton, detailAgreeButton}) button->click.Add(this, &AgreementUICtrl::Agree);
    for (Button* button : {briefRefuseButton, detailRefuseButton}) button->click.Add(this, engine::Device::Quit);
}

void AgreementUICtrl::OnShow()
{
    UIBase::OnShow();
    ShowBrief(true);
}

void AgreementUICtrl::ShowBrief(bool brief)
{
    agreementBrief->SetActive(brief);
    agreementDetail->SetActive(!brief);
}

void AgreementUICtrl::ShowDetail(int32_t title, int32_t content)
{
    detailTitleText->SetText(title);
    detailContentText->SetText(content);
    ShowBrief(false);
}

void AgreementUICtrl::Agree()
{
    Hide();
    PlayerProfile::SaveUserAgreement(true);
    if (auto call = std::exchange(callback, nullptr)) call();
}
