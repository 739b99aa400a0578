#include "game/net/panels/ReConnectUI.h"

#include "engine/core/Date.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/tables/L10NMgr.h"

COMPONENT(ReConnectUI)

namespace {

struct State {
    int32_t errorTextLocalizeKey = ReConnectUI::ConnectionLost;
};
PerGame<State> S;

}  // namespace

void ReConnectUI::SetErrorTextLocalizeKey(int32_t id) { S().errorTextLocalizeKey = id; }

void ReConnectUI::OnCreate()
{
    closeBtn->click.Add(this, [this] { CloseButtonOnClick(); });
}

void ReConnectUI::OnShow()
{
    UIBase::OnShow();
    if (!standstill) {
        standstill = engine::TimeScale::Hold(this, 0);
        TimerMgr::Pause();
    }
    countdownTime = 5;
    int32_t user = PlayerData::UserID();
    constexpr int32_t connectAgain = 30700008;
    const std::string& words = L10NMgr::GetText(connectAgain);
    title->SetText(user ? Format("{0}({1})", words, user) : words);
    timestamp->SetText(engine::FormatDate("yyyy-MM-dd HH:mm:ss", Time::LocalMilliseconds()));
    describe->SetText(S().errorTextLocalizeKey);
    RefreshConnectButton();
}

void ReConnectUI::OnHide()
{
    UIBase::OnHide();
    if (standstill) TimerMgr::Resume();
    engine::TimeScale::Release(std::exchange(standstill, 0));
}

void ReConnectUI::Update()
{
    if (countdownTime <= 0) return;
    countdownTime -= Time::RealDelta();
    RefreshConnectButton();
}

void ReConnectUI::RefreshConnectButton()
{
    bool isReady = countdownTime <= 0;
    constexpr int32_t connect = 30700009;
    const std::string& words = L10NMgr::GetText(connect);
    closeText->SetText(isReady ? words : Format("{0}({1:00})", words, countdownTime));
    buttonImage->SetColor(Color::Hex(isReady ? 0x914477 : 0x676767));
}

void ReConnectUI::CloseButtonOnClick()
{
    if (countdownTime > 0) return;
    Hide();
    Event_ConnectAgain().Raise();
}
