#include "game/account/panels/AgreementUICtrl.h"

#include "engine/desktop/Device.h"
#include "game/storage/PlayerProfile.h"
#include "game/tables/L10NMgr.h"

FIELDS(AgreementUICtrl, UIBase, agreementBrief, briefTitleText, briefContentText, viewUserAgreementText,
       viewUserAgreementButtonText, viewPrivacyAgreementText, viewPrivacyAgreementButtonText, toUserAgreementButton,
       toPrivacyAgreementButton, briefRefuseButton, briefRefuseButtonText, briefAgreeButton, briefAgreeButtonText,
       agreementDetail, detailTitleText, detailContentText, detailRefuseButton, detailRefuseButtonText,
       detailAgreeButton, detailAgreeButtonText, backButton)

namespace {

constexpr int32_t userAgreement = 30900010, userAgreementContent = 30900011;  // texts
constexpr int32_t privacyPolicy = 30900006, privacyPolicyContent = 30900007;

}  // namespace

void AgreementUICtrl::OnCreate()
{
    const std::pair<Label*, int32_t> words[] = {
        {briefTitleText, 30900008},
        {briefContentText, 30900009},
        {viewUserAgreementText, 30900005},
        {viewPrivacyAgreementText, 30900005},
        {viewUserAgreementButtonText, userAgreement},
        {viewPrivacyAgreementButtonText, privacyPolicy},
        {briefRefuseButtonText, 30900003},
        {detailRefuseButtonText, 30900003},
        {briefAgreeButtonText, 30900002},
        {detailAgreeButtonText, 30900002},
    };
    for (auto [label, text] : words) label->SetText(L10NMgr::GetText(text));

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
    detailTitleText->SetText(L10NMgr::GetText(title));
    detailContentText->SetText(L10NMgr::GetText(content));
    ShowBrief(false);
}

void AgreementUICtrl::Agree()
{
    Hide();
    PlayerProfile::SaveUserAgreement(true);
    if (auto call = std::exchange(callback, nullptr)) call();
}
