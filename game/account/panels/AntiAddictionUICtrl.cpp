#include "game/account/panels/AntiAddictionUICtrl.h"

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
    Tell(Format("您累计在线时间已满{0}小时，请注意休息", hours), std::move(confirmed));
}

void AntiAddictionUICtrl::ShowOfflineTime(float hours, Callback confirmed)
{
    Tell(Format("您累计在线时间已满{0}小时，为了您的健康，请您立即下线休息!", hours), std::move(confirmed));
}

void AntiAddictionUICtrl::ShowUnhealthyGameTime(Callback confirmed)
{
    Tell("检测到您属于未成年人账号，当前时段（22时至次日8时）无法进入游戏", std::move(confirmed));
}

void AntiAddictionUICtrl::Tell(const std::string& text, Callback confirmed)
{
    describe->SetText(text);
    callback = std::move(confirmed);
}
