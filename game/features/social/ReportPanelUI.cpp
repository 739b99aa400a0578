#include "game/features/social/ReportPanelUI.h"

#include <network.pb.h>

#include "engine/ui/RichText.h"
#include "engine/ui/Toggle.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/dialogs/TipInfoUICtrl.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(ReportPanelUI, UIBase, reportPanel, reportCloseButton, reportCancelButton, reportOkButton, reportPlayerText,
       bothToggleList)

static constexpr int32_t firstReason = 26800020;  // a text, followed by those of the other reasons

void ReportPanelUI::OnCreate()
{
    reportCloseButton->click.Add(this, [this] { HideWith(reportPanel); });
    reportCancelButton->click.Add(this, [this] { HideWith(reportPanel); });
    reportOkButton->click.Add(this, &ReportPanelUI::OnReportOkButton);
}

void ReportPanelUI::Open(PlayerMsgData player)
{
    if (auto* panel = UIMgr::ShowUI<ReportPanelUI>(UIDef::ReportPanelUI)) panel->Fill(std::move(player));
}

void ReportPanelUI::Fill(PlayerMsgData player)
{
    constexpr int32_t islander = 26800019;
    PlayUIAnimation(reportPanel, UIAnimationEnum::Appear);
    chatData = std::move(player);
    report.Forget();
    bothToggleList.front()->Choose();  // else the reason of the last report would stay chosen
    reportPlayerText->SetText(
        Format("{0} {1}", L10NMgr::GetText(islander), engine::RichText::Escape(chatData.userName)));
}

void ReportPanelUI::OnReportOkButton()
{
    auto chosen = std::ranges::find_if(bothToggleList, &engine::Toggle::IsChosen);
    int32_t reason = chosen == bothToggleList.end() ? 0 : int32_t(chosen - bothToggleList.begin());
    GameProto::Report_event event;
    event.set_dst_user_id(uint32_t(chatData.userId));
    event.set_type(GameProto::Report_type(reason + 1));
    event.set_send_msg(chatData.sendAddBlackMsg);
    auto answered = [this, reason](const GameProto::Game_common_response&, Outcome outcome) {
        if (outcome == Outcome::No) return AnimMgr::PlayRefusedTip();
        if (outcome == Outcome::Lost) return;
        AnalyticsModel::UserDefineEvent(SelfEvent::CHAT_REPORT_REASON, L10NMgr::GetText(firstReason + reason));
        Hide();
        auto* tip = UIMgr::ShowUI<TipInfoUICtrl>(UIDef::TipInforUI);
        if (!tip) return;
        constexpr int32_t thankYou = 26800026, weWillLookIntoIt = 26800027;
        tip->showCancel = false;
        tip->SetDetail(L10NMgr::GetText(thankYou), L10NMgr::GetText(weWillLookIntoIt), {});
    };
    report.Send<GameProto::Game_common_response>(this, NetAPIDef::eCTS_MESSAGE_REPORT_EVENT, &event, answered);
}
