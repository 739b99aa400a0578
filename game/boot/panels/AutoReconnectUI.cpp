#include "game/boot/panels/AutoReconnectUI.h"

#include "game/boot/GameControl.h"
#include "game/boot/ResUpdateMgr.h"
#include "game/core/TimerMgr.h"
#include "game/net/NetMgr.h"
#include "game/net/panels/ReConnectUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(AutoReconnectUI)

constexpr int DISPLAY_EXPIRE_TIME = 15;  // seconds

bool AutoReconnectUI::LAST_CONNECT_SUCCEED() { return !UIMgr::IsOpen(UIDef::AutoReconnectUI); }

void AutoReconnectUI::OnShow()
{
    if (standstill) return;  // the panel is already open for an earlier attempt
    UIBase::OnShow();
    TimerMgr::Pause();
    Tweens::PauseAll();
    standstill = engine::TimeScale::Hold(this, 0);
    startShowRealtime = Time::RealTime();
    blinking = Tweens::To(connectLostTip, Alpha, 1, 1).From(0).Ease(animationCurve).Loops(-1, Loop::BackAndForth);
    blinking.RealTime();
}

void AutoReconnectUI::Update()
{
    // The time in which the player types his name does not count towards DISPLAY_EXPIRE_TIME.
    if (UIMgr::IsOpen(UIDef::RealNameUI)) startShowRealtime += Time::RealDelta();
    if (Time::RealTime() - startShowRealtime >= DISPLAY_EXPIRE_TIME) GiveUp();
}

void AutoReconnectUI::GiveUp()
{
    Hide();
    ReConnectUI::SetErrorTextLocalizeKey(ReConnectUI::ConnectionLost);
    engine::SocketState state = NetMgr::GetClientState();
    if (state != engine::SocketState::Connecting && state != engine::SocketState::Connected) {
        GameControl::CancelReqeustGameControl();
        ResUpdateMgr::Stop();  // otherwise it would be followed by a login behind the dialog
        UIMgr::ShowUI(UIDef::ReConnectUI);
        return;
    }
    NetMgr::SetStatusWhenDisconnected(DisconnectStatus::BeforeLogin);
    NetMgr::CloseConnect(Format("自动重连超过{0}秒", DISPLAY_EXPIRE_TIME));
}

void AutoReconnectUI::OnHide()
{
    UIBase::OnHide();
    if (!standstill) return;  // the panel was not open
    blinking.Kill();
    TimerMgr::Resume();
    Tweens::ResumeAll();
    engine::TimeScale::Release(std::exchange(standstill, 0));
}
