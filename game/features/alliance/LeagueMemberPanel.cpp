#include "game/features/alliance/LeagueMemberPanel.h"

#include "engine/input/Gestures.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Pointer.h"
#include "engine/ui/RichText.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/LeagueData.h"
#include "game/features/alliance/LeagueForm.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/alliance/LeaguePlayerItem.h"
#include "game/features/alliance/LeagueSortHeader.h"
#include "game/features/players/PlayerDetailedInforUICtrl.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/dialogs/TipInfoUICtrl.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

// The small menu beside a member in the list. It opens his profile, and lets the leader make him the new leader or
// expel him. A touch beside its buttons closes it.
class PlayerShortcutPanel : public Component {
public:
    void Created() override;
    void ShowUI(LeaguePlayerItem& row);
    void Hide() { node->SetActive(false); }

    Event<int32_t> Event_OnAppointButtonClick;

private:
    Image* FIELD(background);
    Label* FIELD(nameText);
    Button *FIELD(moreInfoButton), *FIELD(appointButton), *FIELD(kickoutButton);
    int32_t userID = 0;
};
COMPONENT(PlayerShortcutPanel)

void PlayerShortcutPanel::Created()
{
    engine::Gestures::Event_FingerDown().Add(this, [this](const engine::Gesture&) {
        auto isPressed = [](const Button* button) { return engine::Pointers::AreOn(*button->node); };
        if (!isPressed(moreInfoButton) && !isPressed(appointButton) && !isPressed(kickoutButton)) Hide();
    });
    appointButton->click.Add(this, [this] {
        Hide();
        Event_OnAppointButtonClick.Raise(userID);
    });
    kickoutButton->click.Add(this, [this] {
        Hide();
        LeagueModel::ClientRequest_KickoutPlayer(userID);
    });
    moreInfoButton->click.Add(this, [this] {
        Debug::Log("按钮点击");
        Hide();
        PlayerDetailedInforUICtrl::AskFor(userID);
    });
}

void PlayerShortcutPanel::ShowUI(LeaguePlayerItem& row)
{
    const LeaguePlayerData& member = row.Data();
    userID = member.userID;
    nameText->SetText(engine::RichText::Escape(member.userName));
    bool isLeader = member.leaderID == PlayerData::UserID();
    appointButton->node->SetActive(isLeader);
    kickoutButton->node->SetActive(isLeader);
    background->sprite = UISpriteAtlasMgr::LoadSprite(isLeader ? "user_operate_panel_bg2" : "user_operate_panel_bg");
    background->SetNativeSize();
    background->node->Get<engine::Layout>()->paddingTop = isLeader ? 10 : 40;

    // The balloon opens to the right of the member's face, at which its tip points.
    background->node->area->SetPivot({-0.2f, 0.5f});
    Vec3 face = row.avatarComponent->node->WorldPosition();
    background->node->SetWorldPosition(face);
    node->SetActive(true);
    background->node->SetScale(0);
    Tweens::To(background->node, Scale, 1, 0.2f);
}

// A row of LeagueApplyListPanel: a player who wants to join the alliance.
class LeagueApplyItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void SetData(const LeaguePlayerData& applicant);

    Event<int32_t> Event_OnAgreeButtonClick, Event_OnRefuseButtonClick;

private:
    AvatarComponent* FIELD(avatarComponent);
    Label *FIELD(nameText), *FIELD(levelText), *FIELD(trophyText);
    Button *FIELD(refuseButton), *FIELD(agreeButton);
    int32_t userID = 0;
};
COMPONENT(LeagueApplyItem)

void LeagueApplyItem::Created()
{
    agreeButton->click.Add(this, [this] { Event_OnAgreeButtonClick.Raise(userID); });
    refuseButton->click.Add(this, [this] { Event_OnRefuseButtonClick.Raise(userID); });
}

void LeagueApplyItem::SetData(const LeaguePlayerData& applicant)
{
    if (std::exchange(userID, applicant.userID) != applicant.userID) {
        // The player may be about to tap for the applicant who was in this row before.
        for (Button* button : {refuseButton, agreeButton}) button->Rest();
    }
    avatarComponent->ShowAvatar(applicant.avatarIcon, applicant.avatarUrl);
    nameText->SetText(engine::RichText::Escape(applicant.userName));
    levelText->SetText(L10NMgr::Level(applicant.level));
    trophyText->SetText(Format("{0}", applicant.trophyCount));
}

// The dialog in which a leader lets applicants in or refuses them.
class LeagueApplyListPanel : public Component {
public:
    void Created() override;
    void ShowUI();

private:
    void RefreshContent();
    void DeleteAll();

    Button *FIELD(closeButton), *FIELD(deleteAllButton);
    ListView* FIELD(applyList);
    Label* FIELD(emptyText);
};
COMPONENT(LeagueApplyListPanel)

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

// The dialog in which a leader changes the alliance's badge, its notice, and who may join.
class EditLeaguePanel : public LeagueForm {
public:
    void Created() override;
    void ShowUI();

protected:
    LeagueBaseData& Data() override { return LeagueModel::EditLeaguePanelData(); }

private:
    Button *FIELD(closeButton), *FIELD(modifyButton);
    Label* FIELD(nameText);
};
COMPONENT(EditLeaguePanel)

void EditLeaguePanel::Created()
{
    LeagueForm::Created();
    LeagueModel::SetEditForm(node);
    closeButton->click.Add(this, [this] { HideUIAnimation(node); });
    modifyButton->click.Add(this, [this] {
        HideUIAnimation(node);
        LeagueModel::ModifyLeagueInfo();
    });
}

void EditLeaguePanel::ShowUI()
{
    constexpr int32_t cannotBeChangedText = 25600001;
    nameText->SetText(Format("{0}<color=#7D5526><size=15>{1}</size></color>",
                             engine::RichText::Escape(Data().leagueName), L10NMgr::GetText(cannotBeChangedText)));
    PlayUIAnimation(node, UIAnimationEnum::Appear, UIAnimationDirEnum::PlayerSet);
    RefreshForm();
}

COMPONENT(LeagueMemberPanel)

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
