#include "game/features/alliance/LeagueMemberPanel.h"

#include "engine/ui/RichText.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/EditLeaguePanel.h"
#include "game/features/alliance/LeagueApplyListPanel.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/alliance/LeaguePlayerItem.h"
#include "game/features/alliance/LeagueSortHeader.h"
#include "game/features/alliance/PlayerShortcutPanel.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/dialogs/TipInfoUICtrl.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

FIELDS(LeagueMemberPanel, Component, sortHeader, memberList, quitButton, editButton, editText, applyListButton,
       applyListText, redPoint, applyCountText, playerShortcutPanel, leagueApplyListPanel, editLeaguePanel)

namespace {

// Tells players who do not lead the alliance that a button is not for them.
bool CheckIsLeader()
{
    constexpr int32_t onlyLeadersText = 25500012;
    if (LeagueModel::IsLeader()) return true;
    AnimMgr::PlayThirdLevelTip(onlyLeadersText);
    return false;
}

}  // namespace

void LeagueMemberPanel::Created()
{
    applyListButton->click.Add(this, [this] {
        if (CheckIsLeader()) leagueApplyListPanel->ShowUI();
    });
    editButton->click.Add(this, [this] {
        if (CheckIsLeader()) editLeaguePanel->ShowUI();
    });
    quitButton->click.Add(this, [this] { Event_OnQuitButtonClick.Raise(); });
    sortHeader->Event_Changed.Add(this, &LeagueMemberPanel::RefreshMemberList);

    memberList->Event_OnCreateWrapContentItem.Add(this, [this](Node* node) {
        node->Get<LeaguePlayerItem>()->Event_OnAvatarClick.Add(this, [this](LeaguePlayerItem& row) {
            if (row.Data().userID != PlayerData::UserID()) playerShortcutPanel->ShowUI(row);
        });
    });
    memberList->Rows<LeaguePlayerItem>(
        [](LeaguePlayerItem& row, int32_t index) { row.SetData(LeagueModel::MemberList()[size_t(index)]); });
    playerShortcutPanel->Event_OnAppointButtonClick.Add(this, [this](int32_t userID) { Appoint(userID); });

    LeagueModel::Event_AgreeApply().Add(this, [this] {
        RefreshApplyCount();
        RefreshMemberList();
    });
    LeagueModel::Event_RefuseApply().Add(this, &LeagueMemberPanel::RefreshApplyCount);
    LeagueModel::Event_RefreshApplyList().Add(this, &LeagueMemberPanel::RefreshApplyCount);
    LeagueModel::Event_KickoutPlayer().Add(this, &LeagueMemberPanel::RefreshMemberList);
    LeagueModel::Event_AppointLeader().Add(this, &LeagueMemberPanel::ShowUI);
    LeagueModel::Event_ModifyLeagueSuccess().Add(this, &LeagueMemberPanel::RefreshMemberList);
}

void LeagueMemberPanel::ShowUI()
{
    const bool isLeader = LeagueModel::IsLeader();
    UIUtil::Paint(editButton, editText, isLeader ? "blue" : "grey");
    UIUtil::Paint(applyListButton, applyListText, isLeader ? "green" : "grey");
    RefreshApplyCount();
    RefreshMemberList();
}

void LeagueMemberPanel::CloseWindows()
{
    playerShortcutPanel->Hide();
    HideUIAnimation(leagueApplyListPanel->node);
    HideUIAnimation(editLeaguePanel->node);
}

void LeagueMemberPanel::RefreshApplyCount()
{
    size_t count = LeagueModel::ApplyList().size();
    applyCountText->SetText(Format("{0}", count));
    redPoint->SetActive(count > 0);
}

void LeagueMemberPanel::RefreshMemberList()
{
    LeagueModel::SortingMemberList(LeagueModel::MemberList(), sortHeader->currentTag);
    memberList->RefreshWrapContent(int32_t(LeagueModel::MemberList().size()), true);
}

void LeagueMemberPanel::Appoint(int32_t userID)
{
    const LeaguePlayerData* member = LeagueModel::IsAllianceMember(userID);
    auto* question = member ? UIMgr::ShowUI<TipInfoUICtrl>(UIDef::TipInforUI) : nullptr;
    if (!question) return;
    constexpr int32_t newLeaderTitle = 25500022, newLeaderQuestion = 25500023;
    const std::string name = engine::RichText::Escape(member->userName);
    question->SetDetail(L10NMgr::GetText(newLeaderTitle), L10NMgr::GetText(newLeaderQuestion, name),
                        Alive(this, [userID] { LeagueModel::AppointLeader(userID); }));
}
