#include "game/features/alliance/LeagueApplyListPanel.h"

#include "game/features/alliance/LeagueApplyItem.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/ui/dialogs/TipInfoUICtrl.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

FIELDS(LeagueApplyListPanel, Component, closeButton, deleteAllButton, applyList, emptyText)

void LeagueApplyListPanel::Created()
{
    closeButton->click.Add(this, [this] { HideUIAnimation(node); });
    deleteAllButton->click.Add(this, &LeagueApplyListPanel::DeleteAll);
    applyList->Event_OnCreateWrapContentItem.Add(this, [this](Node* node) {
        auto* row = node->Get<LeagueApplyItem>();
        row->Event_OnAgreeButtonClick.Add(this, LeagueModel::AgreeApply);
        row->Event_OnRefuseButtonClick.Add(this, LeagueModel::RefuseApply);
    });
    applyList->Rows<LeagueApplyItem>(
        [](LeagueApplyItem& row, int32_t index) { row.SetData(LeagueModel::ApplyList()[size_t(index)]); });
    for (Event<>* change : {&LeagueModel::Event_RefreshApplyList(), &LeagueModel::Event_RefreshLeague(),
                            &LeagueModel::Event_AgreeApply(), &LeagueModel::Event_RefuseApply()}) {
        change->Add(this, &LeagueApplyListPanel::RefreshContent);
    }
}

void LeagueApplyListPanel::ShowUI()
{
    PlayUIAnimation(node, UIAnimationEnum::Appear, UIAnimationDirEnum::PlayerSet);
    RefreshContent();
}

void LeagueApplyListPanel::RefreshContent()
{
    auto count = int32_t(LeagueModel::ApplyList().size());
    applyList->node->SetActive(count > 0);
    emptyText->node->SetActive(count == 0);
    applyList->RefreshWrapContent(count, true);
    UIUtil::Paint(deleteAllButton, deleteAllButton->node->GetWithin<Label>(), count ? "blue" : "grey");
}

void LeagueApplyListPanel::DeleteAll()
{
    if (LeagueModel::ApplyList().empty()) return;
    auto* question = UIMgr::ShowUI<TipInfoUICtrl>(UIDef::TipInforUI);
    if (!question) return;
    constexpr int32_t deleteAllTitle = 25700008, deleteAllQuestion = 25700009;
    question->SetDetail(L10NMgr::GetText(deleteAllTitle), L10NMgr::GetText(deleteAllQuestion),
                        Alive(this, LeagueModel::RefuseAllApplicants));
}
