#include "game/account/panels/AntiAddictionUICtrl.h"

#include "game/tables/L10NMgr.h"

COMPONENT(AntiAddictionUICtrl)

void AntiAddictionUICtrl::OnCreate()
{
    confirmButton->click.Add(this, [this] {
        Hide();
        if (auto call = std::exchange(callback, nullptr)) call();
    });
}

void AntiAddictionUICtrl::ShowOnlineTime(int32_t hours, Callback confirmed)
{
    constexpr int32_t rememberToRest = 30900117;
    Tell(L10NMgr::GetText(rememberToRest, hours), std::move(confirmed));
}

void AntiAddictionUICtrl::ShowOfflineTime(float hours, Callback confirmed)
{
    constexpr int32_t enoughForToday = 30900118;
    Tell(L10NMgr::GetText(enoughForToday, hours), std::move(confirmed));
}

void AntiAddictionUICtrl::ShowUnhealthyGameTime(Callback confirmed)
{
    constexpr int32_t closedAtNight = 30900119;
    Tell(L10NMgr::GetText(closedAtNight), std::move(confirmed));
}

void AntiAddictionUICtrl::Tell(const std::string& text, Callback confirmed)
{
    describe->SetText(text);
    callback = std::move(confirmed);
}
