#include "game/features/alliance/LeagueUICtrl.h"

#include "engine/ui/RichText.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/alliance/CreateLeaguePanel.h"
#include "game/features/alliance/LeagueMemberPanel.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/alliance/LeagueShopPanel.h"
#include "game/features/alliance/LeagueTechnologyPanel.h"
#include "game/features/alliance/RecommendLeaguePanel.h"
#include "game/features/alliance/SearchLeaguePanel.h"
#include "game/features/boss-war/LeagueBossPanel.h"
#include "game/features/boss-war/LeagueBossReadyModel.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/net/NetMgr.h"
#include "game/presentation/PageTab.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIMgr.h"

// Asks whether the player really wants to leave the alliance.
class ExitLeaguePanel : public Component {
public:
    void Created() override;
    void ShowUI() { PlayUIAnimation(node, UIAnimationEnum::Appear); }

    Event<> Event_OnConfirmButtonClick;

private:
    Button *FIELD(confirmButton), *FIELD(cancelButton);
};
COMPONENT(ExitLeaguePanel)

void ExitLeaguePanel::Created()
{
    cancelButton->click.Add(this, [this] { HideUIAnimation(node); });
    confirmButton->click.Add(this, [this] {
        HideUIAnimation(node);
        Event_OnConfirmButtonClick.Raise();
    });
}

// Welcomes the player to the alliance that he has just founded or joined.
class JoinLeagueAnimationPanel : public Component {
public:
    void Created() override;
    void ShowUI(const std::string& content);

private:
    Label* FIELD(contentText);
    Button* FIELD(confirmButton);
};
COMPONENT(JoinLeagueAnimationPanel)

void JoinLeagueAnimationPanel::Created()
{
    confirmButton->click.Add(this, [this] { node->SetActive(false); });
}

void JoinLeagueAnimationPanel::ShowUI(const std::string& content)
{
    contentText->SetText(content);
    PlayUIAnimation(node, UIAnimationEnum::Appear).SetMaskEnable(false);
}

// Shows what the alliance's new level brings: more members, technologies and bosses.
class LeagueUpgradePanel : public Component {
public:
    void Created() override;
    void ShowUI(int32_t oldLevel, int32_t newLevel);

    Event<> Event_LeagueUpgradePanelClose;

private:
    Button *FIELD(closeButton), *FIELD(okButton);
    Label *FIELD(memberOldText), *FIELD(memberNewText), *FIELD(technologyOldText), *FIELD(technologyNewText);
    Label *FIELD(bossOldText), *FIELD(bossNewText);
};
COMPONENT(LeagueUpgradePanel)

void LeagueUpgradePanel::Created()
{
    for (Button* button : {closeButton, okButton}) {
        button->click.Add(this, [this] {
            HideUIAnimation(node);
            Event_LeagueUpgradePanelClose.Raise();
        });
    }
}

void LeagueUpgradePanel::ShowUI(int32_t oldLevel, int32_t newLevel)
{
    Debug::LogFormat("{0}::::::{1}", oldLevel, newLevel);
    const LeagueLevelData* before = TableDataMgr::GetSingleLeagueLevelData(oldLevel);
    const LeagueLevelData* now = TableDataMgr::GetSingleLeagueLevelData(newLevel);
    if (!before || !now) return;
    memberOldText->SetText(Format("{0}", before->memberCeiling));
    memberNewText->SetText(Format("{0}", now->memberCeiling));
    constexpr int32_t levelText = 25500029;
    technologyOldText->SetText(levelText, before->technologyCeiling);
    technologyNewText->SetText(levelText, now->technologyCeiling);
    bossOldText->SetText(Words::Stage, before->bossLevelCeiling);
    bossNewText->SetText(Words::Stage, now->bossLevelCeiling);
    if (!node->IsActive()) PlayUIAnimation(node, UIAnimationEnum::Appear);
}

COMPONENT(LeagueUICtrl)

constexpr std::string_view labels[] = {"Member", "Technology", "Shop", "Boss"};  // the pages' names for analytics
constexpr int32_t joinedText = 26700002, foundedText = 26700005;

void LeagueUICtrl::OnCreate()
{
    for (size_t i = 0; i < notjoinedTab.size(); i++) {
        notjoinedTab[i]->chosen.Add(this, [this, i] {
            notjoinedLabel = NotJoinedLabel(i);
            RefreshNotJoined();
        });
    }
    for (size_t i = 0; i < joinedTab.size(); i++) {
        joinedTab[i]->chosen.Add(this, [this, i] {
            AnalyticsModel::UserDefineEvent(SelfEvent::League_UI_Swich_Title_Button_Click, std::string(labels[i]));
            joinedLabel = JoinedLabel(i);
            RefreshJoined();
            // The shop is not part of the alliance's data.
            if (joinedLabel != JoinedLabel::Shop) LeagueModel::ClientRequest_OwnerLeagueData();
        });
    }
    levelButton->click.Add(this, [] {
        constexpr int32_t helpTitle = 25500027, helpText = 25500028;
        DescribeUI::Open(helpTitle, helpText);
        AnalyticsModel::UserDefineEvent(SelfEvent::League_Level_Up_Tip);
    });
    memberPanel->Event_OnQuitButtonClick.Add(this, [this] { exitLeaguePanel->ShowUI(); });
    exitLeaguePanel->Event_OnConfirmButtonClick.Add(this, LeagueModel::LeaveLeague);
    leagueUpgradePanel->Event_LeagueUpgradePanelClose.Add(this, [this] {
        bossPanel->PlayUnlockAnimation();
        joinedLabel = JoinedLabel::Boss;
        RefreshJoined();
    });

    LeagueModel::Event_JoinLeagueSuccess().Add(this, [this] {
        if (UIMgr::IsOpen(Name())) joinedLabel = JoinedLabel::Member;
        Welcome(joinedText);
    });
    LeagueModel::Event_CreateLeagueSuccess().Add(this, [this] { Welcome(foundedText); });
    LeagueModel::Event_ModifyLeagueSuccess().Add(this, &LeagueUICtrl::RefreshLeagueBaseInfo);
    LeagueModel::Event_LeagueUpgrade().Add(this, &LeagueUICtrl::RefreshLeagueBaseInfo);
    LeagueModel::Event_KickoutPlayer().Add(this, &LeagueUICtrl::RefreshLeagueBaseInfo);
    LeagueModel::Event_AgreeApply().Add(this, &LeagueUICtrl::RefreshLeagueBaseInfo);
    LeagueModel::Event_RefreshLeague().Add(this, &LeagueUICtrl::RefreshUI);
    for (auto* news : {&LeagueBossUIModel::Event_NewDataCome(), &LeagueModel::Event_RefreshApplyList(),
                       &LeagueModel::Event_AgreeApply(), &LeagueModel::Event_RefuseApply()}) {
        news->Add(this, &LeagueUICtrl::RefreshTabMarks);
    }
    NetMgr::OnDisconnected().Add(this, [this] { delayedWelcome = 0; });
}

void LeagueUICtrl::OnShow()
{
    UIBase::OnShow();
    CloseDialogs();
    if (PlayerData::LeagueId()) LeagueModel::ClientRequest_OwnerLeagueData();
    RefreshUI();
    if (delayedWelcome) Welcome(delayedWelcome);
}

void LeagueUICtrl::ShowPanel(JoinedLabel label)
{
    joinedLabel = label;
    RefreshUI();
}

void LeagueUICtrl::RefreshUI()
{
    bool isMember = LeagueModel::LeaguePlayer();
    notjoinedView->SetActive(!isMember);
    joinedView->SetActive(isMember);
    if (!isMember) {
        CloseDialogs();
        return RefreshNotJoined();
    }
    RefreshLeagueBaseInfo();
    RefreshJoined();
    if (!LeagueModel::DisplayLevelUp()) return;
    int32_t level = LeagueModel::BaseData()->level;
    leagueUpgradePanel->ShowUI(std::max(level - 1, 1), level);
    Debug::Log("需要展示联盟升级界面");
}

void LeagueUICtrl::CloseDialogs()
{
    HideUIAnimation(exitLeaguePanel->node);
    HideUIAnimation(joinLeagueAnimationPanel->node);
    HideUIAnimation(leagueUpgradePanel->node);
    memberPanel->CloseWindows();
    bossPanel->CloseWindows();
}

void LeagueUICtrl::RefreshNotJoined()
{
    for (size_t i = 0; i < notjoinedTab.size(); i++) notjoinedTab[i]->SetSelected(NotJoinedLabel(i) == notjoinedLabel);
    recommendPanel->node->SetActive(notjoinedLabel == NotJoinedLabel::Recommend);
    createPanel->node->SetActive(notjoinedLabel == NotJoinedLabel::Create);
    searchPanel->node->SetActive(notjoinedLabel == NotJoinedLabel::Search);
    if (notjoinedLabel == NotJoinedLabel::Recommend) recommendPanel->ShowUI();
    if (notjoinedLabel == NotJoinedLabel::Create) createPanel->ShowUI();
    if (notjoinedLabel == NotJoinedLabel::Search) searchPanel->ShowUI();
}

void LeagueUICtrl::RefreshJoined()
{
    for (size_t i = 0; i < joinedTab.size(); i++) joinedTab[i]->SetSelected(JoinedLabel(i) == joinedLabel);
    RefreshTabMarks();
    announcement->SetActive(joinedLabel == JoinedLabel::Member || joinedLabel == JoinedLabel::Technology);
    memberPanel->node->SetActive(joinedLabel == JoinedLabel::Member);
    technologyPanel->node->SetActive(joinedLabel == JoinedLabel::Technology);
    shopPanel->node->SetActive(joinedLabel == JoinedLabel::Shop);
    bossPanel->node->SetActive(joinedLabel == JoinedLabel::Boss);
    if (joinedLabel == JoinedLabel::Member) memberPanel->ShowUI();
    if (joinedLabel == JoinedLabel::Technology) technologyPanel->ShowUI();
    if (joinedLabel == JoinedLabel::Shop) shopPanel->ShowUI();
    if (joinedLabel == JoinedLabel::Boss) bossPanel->ShowUI();
}

// The main screen's button has one mark for both applicants and bosses.
void LeagueUICtrl::RefreshTabMarks()
{
    joinedTab[size_t(JoinedLabel::Member)]->redPoint->SetActive(!LeagueModel::ApplyList().empty());
    const auto& bosses = LeagueBossUIModel::AllLeagueBossItemDataList();
    const bool canAttack = std::ranges::count(bosses, BossState::Attacking, &LeagueBossItemData::state) > 0;
    const bool isFree = LeagueBossReadyModel::GetCostDiamondCount() == 0;
    joinedTab[size_t(JoinedLabel::Boss)]->redPoint->SetActive(canAttack && isFree);
}

void LeagueUICtrl::RefreshLeagueBaseInfo()
{
    const LeagueBaseData* league = LeagueModel::BaseData();
    if (!league) return;
    leagueIcon->sprite = SharedLooks::GetLeagueIcon(league->icon);
    leagueName->SetText(engine::RichText::Escape(league->leagueName));
    levelText->SetText(Words::AllianceLevel, league->level);
    memberCountText->SetText(Format("{0}/{1}", league->memberCount, LeagueModel::MaxMember()));
    announcementText->SetText(league->announcement.empty() ? L10NMgr::GetText(Words::NoNotice)
                                                           : engine::RichText::Escape(league->announcement));
}

void LeagueUICtrl::Welcome(int32_t text)
{
    delayedWelcome = UIMgr::IsOpen(Name()) ? 0 : text;
    if (delayedWelcome || !LeagueModel::LeaguePlayer()) return;
    RefreshUI();
    std::string name = engine::RichText::Escape(LeagueModel::BaseData()->leagueName);
    joinLeagueAnimationPanel->ShowUI(L10NMgr::GetText(text, Format("<color=#914477Ff>{0}</color>", name)));
}
