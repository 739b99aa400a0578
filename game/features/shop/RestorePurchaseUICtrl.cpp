#include "game/features/shop/RestorePurchaseUICtrl.h"

#include "engine/desktop/Device.h"
#include "game/features/shop/PurchaseMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(RestorePurchaseUICtrl, UIBase, background, titleText, contentText, contentText1, closeButton, contactUsButton,
       restoreButton, contactUsButtonText, restoreButtonText)

void RestorePurchaseUICtrl::OnCreate()
{
    closeButton->click.Add(this, [this] { HideWith(background); });
    contactUsButton->click.Add(this, [] { UIMgr::ShowUI(UIDef::SendMailUI); });
    restoreButton->click.Add(this, &PurchaseMgr::ManuallyRestore);
    contactUsButtonText->SetText(L10NMgr::GetText(31500005));
    restoreButtonText->SetText(L10NMgr::GetText(31500004));
}

void RestorePurchaseUICtrl::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(background, UIAnimationEnum::Appear);
    titleText->SetText(L10NMgr::GetText(31500001));
    contentText->SetText(L10NMgr::GetText(31500002));
    bool isIPhone = engine::Device::Get().model.starts_with("iPhone");
    contentText1->SetText(isIPhone ? L10NMgr::GetText(31500014) : "");
}

void RestorePurchaseUICtrl::RestoreFailed(const std::string& info)
{
    titleText->SetText(L10NMgr::GetText(31500001));
    contentText->SetText(L10NMgr::GetText(31500008) + "\n" + info);
}
