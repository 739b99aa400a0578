#include "game/features/alliance/LeagueApplyListPanel.h"

#include <network.pb.h>

#include "game/analytics/AnalyticsModel.h"
#include "game/features/alliance/LeagueApplyItem.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ComUtil.h"
#include "game/ui/dialogs/TipInfoUICtrl.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;

FIELDS(LeagueApplyListPanel, Component, closeButton, deleteAllButton, applyList, emptyText)

void LeagueApplyListPanel::Created()
{
    emptyText->SetText(Format("{0} {1}", ComUtil::Expression_Warning_1, L10NMgr::GetText(25700005)));
    closeButton->click.Add(this,
                           [this] { PlayUIAnimation(node, UIAnimationEnum::Hide, UIAnimationDirEnum::PlayerSet); });
    deleteAllButton->click.Add(this, &LeagueApplyListPanel::DeleteAll);
    applyList->Event_OnCreateWrapContentItem.Add(this, [this](Node* node) {
        auto* row = node->Get<LeagueApplyItem>();
        row->Event_OnAgreeButtonClick.Add(this, [this](int32_t userID) { Agree(userID); });
        row->Event_OnRefuseButtonClick.Add(this, [this](int32_t userID) { SendRefusal(userID); });
    });
    applyList->Rows<LeagueApplyItem>(
        [](LeagueApplyItem& row, int32_t index) { row.SetData(LeagueModel::ApplyList()[size_t(index)]); });
    LeagueModel::Event_RefreshApplyList().Add(this, &LeagueApplyListPanel::RefreshContent);
    LeagueModel::Event_RefreshLeague().Add(this, &LeagueApplyListPanel::RefreshContent);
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
    deleteAllButton->node->SetActive(count > 0);
    applyList->RefreshWrapContent(count, true);
}

void LeagueApplyListPanel::Agree(int32_t userID)
{
    if (int32_t(LeagueModel::MemberList().size()) >= LeagueModel::MaxMember()) {
        return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(25700002));
    }
    Alliance_agree_apply_event event;
    event.set_user_id(uint32_t(userID));
    auto answered = [this, userID](const Alliance_agree_apply_response& reply, Outcome outcome) {
        if (!LeagueModel::HasAgreed(outcome)) return;
        LeagueModel::AgreeApply(userID, reply);
        RefreshContent();
        bool hasJoined = reply.status() == GAME_COMMON_STATUS_SUCCESS;
        AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(hasJoined ? 25700011 : 25700003));
    };
    requests[userID].Send<Alliance_agree_apply_response>(this, NetAPIDef::eCTS_ALLIANCE_AGREE_APPLY, &event, answered);
}

void LeagueApplyListPanel::DeleteAll()
{
    auto* question = UIMgr::ShowUI<TipInfoUICtrl>(UIDef::TipInforUI);
    if (!question) return;
    question->SetDetail(L10NMgr::GetText(25700008), L10NMgr::GetText(25700009),
                        Alive(this, [this] { SendRefusal(0); }));
}

void LeagueApplyListPanel::SendRefusal(int32_t userID)
{
    Alliance_delete_apply_event event;
    event.set_user_id(uint32_t(userID));
    event.set_delete_all_apply(userID == 0);
    auto answered = [this, userID](const Alliance_delete_apply_response& reply, Outcome outcome) {
        if (!LeagueModel::HasAgreed(outcome)) return;
        LeagueModel::RefuseApply(reply);
        RefreshContent();
        if (userID) AnalyticsModel::UserDefineEvent(SelfEvent::LEAGUE_APPLY_REFUSE_COUNT);
        AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(25700004));
    };
    requests[userID].Send<Alliance_delete_apply_response>(this, NetAPIDef::eCTS_ALLIANCE_DELETE_APPLY, &event,
                                                          answered);
}
