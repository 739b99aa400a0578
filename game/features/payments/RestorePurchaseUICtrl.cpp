#include "game/features/payments/RestorePurchaseUICtrl.h"

#include "engine/desktop/Device.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(RestorePurchaseUICtrl)

constexpr int32_t restorePurchasesText = 31500001;
constexpr int32_t paidAndNothingCameText = 31500002;
constexpr int32_t useSameAccountText = 31500014;
constexpr int32_t restoringFailedText = 31500007;
constexpr int32_t notRestoredText = 31500008;

void RestorePurchaseUICtrl::OnCreate()
{
    contactUsButton->click.Add(this, [] { UIMgr::ShowUI(UIDef::SendMailUI); });
    restoreButton->click.Add(this, &PurchaseMgr::ManuallyRestore);
}

void RestorePurchaseUICtrl::OnShow()
{
    UIBase::OnShow();
    titleText->SetText(restorePurchasesText);
    contentText->SetText(paidAndNothingCameText);
    bool isIPhone = engine::Device::Get().model.starts_with("iPhone");
    contentText1->SetText(isIPhone ? L10NMgr::GetText(useSameAccountText) : "");
}

void RestorePurchaseUICtrl::RestoreFailed(const std::string& info)
{
    titleText->SetText(restoringFailedText);
    contentText->SetText(L10NMgr::GetText(notRestoredText) + "\n" + info);
}

void RestorePurchaseUICtrl::IOSRestoreConfirmCallback(bool confirm)
{
    if (confirm) engine::Device::Quit();
}
