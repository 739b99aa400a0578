#include "game/features/social/PlayerMsgUI.h"

#include <network.pb.h>

#include "engine/ui/RichText.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/features/social/PlayerDetailedInforUICtrl.h"
#include "game/features/social/ReportPanelUI.h"
#include "game/net/NetAPIDef.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using GameProto::Get_more_info_response;

FIELDS(PlayerMsgUI, UIBase, msgMask, playerMsgImage, playerMsgText, moreInfoText, reportButtonText, moreInfoButton,
       reportButton)

void PlayerMsgUI::OnCreate()
{
    moreInfoText->SetText(L10NMgr::GetText(26800010));
    reportButtonText->SetText(L10NMgr::GetText(26800017));
    moreInfoButton->click.Add(this, &PlayerMsgUI::OnMoreInfoButtonClick);
    reportButton->click.Add(this, &PlayerMsgUI::OnReportButtonClick);
}

void PlayerMsgUI::Open(PlayerMsgData player)
{
    if (auto* panel = UIMgr::ShowUI<PlayerMsgUI>(UIDef::PlayerMsgUI)) panel->Fill(std::move(player));
}

void PlayerMsgUI::Fill(PlayerMsgData player)
{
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
    msgMask->SetActive(false);
    size.Kill();
    size = Tweens::To(playerMsgImage, Scale, 0, 0.15f);
    size.OnComplete(this, [this] { Hide(); });
}

void PlayerMsgUI::OnMoreInfoButtonClick()
{
    GameProto::Get_more_info_event event;
    event.set_dst_user_id(uint32_t(currentPlayer.userId));
    auto answered = [this](const Get_more_info_response& reply, Outcome) {
        if (!msgMask->IsActiveInTree()) return;  // the player has turned to something else
        Hide();
        if (reply.status() != GameProto::GAME_COMMON_STATUS_SUCCESS) return;
        auto* card = UIMgr::ShowUI<PlayerDetailedInforUICtrl>(UIDef::PlayerDetailedInforUI);
        if (card) card->ShowUI(reply);
    };
    bool isAsked =
        moreInfo.Send<Get_more_info_response>(this, NetAPIDef::eCTS_FRIEND_GET_USER_MORE_INFO, &event, answered);
    if (isAsked) AnalyticsModel::UserDefineEvent(SelfEvent::CHAT_CLICK_MORE_MSG);
}

void PlayerMsgUI::OnReportButtonClick()
{
    AnalyticsModel::UserDefineEvent(SelfEvent::CHAT_REPORT_CLICK_BUTTON);
    PlayerMsgData player = currentPlayer;
    Hide();
    ReportPanelUI::Open(std::move(player));
}
