#include "game/account/panels/RealNameUICtrl.h"

#include "game/account/AntiAddictionMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(RealNameUICtrl)

void RealNameUICtrl::OnCreate()
{
    comfirmButton->click.Add(this, &RealNameUICtrl::Confirm);
    closeButton->click.Add(this, [this] {
        if (auto call = std::exchange(closeCallback, nullptr)) call();
        Hide();
    });
}

void RealNameUICtrl::OnShow()
{
    UIBase::OnShow();
    confirmCallBack = closeCallback = nullptr;
    Clear();
    SetCanBeClosed(true);
}

RealNameUICtrl* RealNameUICtrl::Demand()
{
    auto* form = UIMgr::GetUI<RealNameUICtrl>(UIDef::RealNameUI);
    if (!form) form = UIMgr::ShowUI<RealNameUICtrl>(UIDef::RealNameUI);
    if (form) form->SetCanBeClosed(false);
    return form;
}

void RealNameUICtrl::SetCanBeClosed(bool can) { closeButton->node->SetActive(can); }

void RealNameUICtrl::Clear()
{
    idCardInput->SetText("");
    nameInput->SetText("");
}

void RealNameUICtrl::Confirm()
{
    auto decided = [this](bool isProved) {
        if (!isProved) return Clear();
        if (auto call = std::exchange(confirmCallBack, nullptr)) call();
    };
    AntiAddictionMgr::ProveIdentity(nameInput->Text(), idCardInput->Text(), Alive(this, decided));
}
