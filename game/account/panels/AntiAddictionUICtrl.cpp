#include "game/account/panels/AntiAddictionUICtrl.h"

#include "game/tables/L10NMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(AntiAddictionUICtrl, UIBase, background, describe, confirmButton)

void AntiAddictionUICtrl::OnCreate()
{
    confirmButton->click.Add(this, [this] {
        Hide();
        if (auto call = std::exchange(callback, nullptr)) call();
    });
}

void AntiAddictionUICtrl::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(background, UIAnimationEnum::Appear);
}

void AntiAddictionUICtrl::ShowOnlineTime(int32_t hours, Callback confirmed)
{
    Tell(Format(L10NMgr::GetText(30900117), hours), std::move(confirmed));
}

void AntiAddictionUICtrl::ShowOfflineTime(float hours, Callback confirmed)
{
    Tell(Format(L10NMgr::GetText(30900118), hours), std::move(confirmed));
}

void AntiAddictionUICtrl::ShowUnhealthyGameTime(Callback confirmed)
{
    Tell(L10NMgr::GetText(30900119), std::move(confirmed));
}

void AntiAddictionUICtrl::Tell(const std::string& text, Callback confirmed)
{
    describe->SetText(text);
    callback = std::move(confirmed);
}
