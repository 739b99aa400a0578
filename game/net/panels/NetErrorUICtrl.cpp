#include "game/net/panels/NetErrorUICtrl.h"

#include "engine/core/Date.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(NetErrorUICtrl)

void NetErrorUICtrl::ShowError(const std::string& title, const std::string& content, Action confirm)
{
    if (auto* panel = UIMgr::ShowUI<NetErrorUICtrl>(UIDef::NetErrorUI)) {
        panel->SetDetail(title, content, std::move(confirm));
    }
}

void NetErrorUICtrl::OnCreate()
{
    confirmButton->click.Add(this, [this] { OnConfirmButtonClick(); });
}

// The error counts as read, even when a new login and not the player has closed the panel.
void NetErrorUICtrl::OnHide()
{
    UIBase::OnHide();
    showNext = true;
}

void NetErrorUICtrl::SetDetail(const std::string& title, const std::string& content, Action confirm)
{
    AnalyticsModel::UserErrorEvent(SelfEvent::GAME_ERROR_UI_SHOW, title + "--" + content);
    int32_t user = PlayerData::UserID();
    std::string now = engine::FormatDate("yyyy-MM-dd HH:mm:ss.fff", Time::LocalMilliseconds());
    SetDrageFullTipDetail(user ? Format("{0}({1})", title, user) : title, now + "\n" + content, std::move(confirm));
}

void NetErrorUICtrl::SetDrageFullTipDetail(const std::string& title, const std::string& content, Action confirm)
{
    if (waiting.size() <= 10) waiting.push_back({title, content, std::move(confirm)});
}

void NetErrorUICtrl::Update()
{
    if (!showNext || waiting.empty()) return;
    showNext = false;
    titleText->SetText(waiting.front().title);
    conentText->SetText(waiting.front().content);
    confirmShown = std::move(waiting.front().confirm);
    waiting.pop_front();
}

void NetErrorUICtrl::OnConfirmButtonClick()
{
    Hide();
    auto confirm = std::exchange(confirmShown, nullptr);
    if (confirm) confirm();
    if (!waiting.empty()) UIMgr::ShowUI(UIDef::NetErrorUI);
}
