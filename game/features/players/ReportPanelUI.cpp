#include "game/features/players/ReportPanelUI.h"

#include "engine/ui/RichText.h"
#include "engine/ui/Toggle.h"
#include "game/features/players/OtherPlayersModel.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/dialogs/TipInfoUICtrl.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(ReportPanelUI)

void ReportPanelUI::OnCreate()
{
    bothToggleList.front()->Choose();
    reportOkButton->click.Add(this, &ReportPanelUI::OnReportOkButton);
}

void ReportPanelUI::Open(PlayerMsgData player)
{
    if (auto* panel = UIMgr::ShowUI<ReportPanelUI>(UIDef::ReportPanelUI)) panel->Fill(std::move(player));
}

void ReportPanelUI::Fill(PlayerMsgData player)
{
    constexpr int32_t islander = 26800019;
    chatData = std::move(player);
    reportPlayerText->SetText(L10NMgr::GetText(islander) + engine::RichText::Escape(chatData.userName));
}

void ReportPanelUI::OnReportOkButton()
{
    auto chosen = std::ranges::find_if(bothToggleList, &engine::Toggle::IsChosen);
    int32_t reason = chosen == bothToggleList.end() ? 0 : int32_t(chosen - bothToggleList.begin());
    auto received = [this, reported = chatData.userId] {
        if (!UIMgr::IsOpen(Name())) return;       // the player has gone on meanwhile
        if (chatData.userId == reported) Hide();  // the form may be open about another player by now
        auto* tip = UIMgr::ShowUI<TipInfoUICtrl>(UIDef::TipInforUI);
        if (!tip) return;
        constexpr int32_t thankYou = 26800026, weWillLookIntoIt = 26800027;
        tip->showCancel = false;
        tip->SetDetail(L10NMgr::GetText(thankYou), L10NMgr::GetText(weWillLookIntoIt), {});
    };
    OtherPlayersModel::Report(chatData.userId, reason, chatData.sendAddBlackMsg, Alive(this, received));
}
