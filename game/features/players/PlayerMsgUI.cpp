#include "game/features/players/PlayerMsgUI.h"

#include "engine/ui/RichText.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/features/players/OtherPlayersModel.h"
#include "game/features/players/PlayerDetailedInforUICtrl.h"
#include "game/features/players/ReportPanelUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(PlayerMsgUI)

void PlayerMsgUI::OnCreate()
{
    moreInfoButton->click.Add(this, &PlayerMsgUI::OnMoreInfoButtonClick);
    reportButton->click.Add(this, &PlayerMsgUI::OnReportButtonClick);
}

void PlayerMsgUI::Open(PlayerMsgData player)
{
    if (auto* panel = UIMgr::ShowUI<PlayerMsgUI>(UIDef::PlayerMsgUI)) panel->Fill(std::move(player));
}

void PlayerMsgUI::Fill(PlayerMsgData player)
{
    OtherPlayersModel::ForgetCard();  // a card that was requested for the previous player must not open now
    currentPlayer = std::move(player);
    playerMsgText->SetText(engine::RichText::Escape(currentPlayer.userName));
    msgMask->SetActive(true);
    playerMsgImage->SetActive(true);
    playerMsgImage->SetWorldPosition(currentPlayer.postion);
    size.Kill();
    size = Tweens::To(playerMsgImage, Scale, 1, 0.2f).From(0.2f);
}

void PlayerMsgUI::Close()
{
    OtherPlayersModel::ForgetCard();
    msgMask->SetActive(false);
    size.Kill();
    size = Tweens::To(playerMsgImage, Scale, 0, 0.15f);
    size.OnComplete(this, [this] { Hide(); });
}

void PlayerMsgUI::OnMoreInfoButtonClick()
{
    if (PlayerDetailedInforUICtrl::AskFor(currentPlayer.userId))
        AnalyticsModel::UserDefineEvent(SelfEvent::CHAT_CLICK_MORE_MSG);
}

void PlayerMsgUI::OnReportButtonClick()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::CHAT_REPORT_CLICK_BUTTON);
    PlayerMsgData player = currentPlayer;
    Hide();
    ReportPanelUI::Open(std::move(player));
}
