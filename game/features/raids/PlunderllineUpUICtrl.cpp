#include "game/features/raids/PlunderllineUpUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/SharedTexts.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/map/MapMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"

COMPONENT(PlunderllineUpUICtrl)

namespace {

constexpr int32_t attackTitle = 29300004, defenceTitle = 29300005;

bool IsAttack() { return PlunderUIModel::UiState() == PlunderUIEnum::PlunderBattleUI; }

}  // namespace

void PlunderllineUpUICtrl::Created()
{
    LineUpPage::Created();
    closeButton->click.Add(this, &PlunderllineUpUICtrl::Close);
    conserveButton->click.Add(this, [this] {
        bool isLesson = TutorialModel::IsTutorialUnlockAndNotComplete(TutorialSection::UnlockingPlunder);
        if (isLesson) AnalyticsModel::UserDefineEvent(SelfEvent::Trigger_Guide_ID_14115);
        Close();  // saves the line-ups
    });
    attributeButton->click.Add(this, [] {  // LineUpPage opens the window; this only reports it
        AnalyticsModel::UserDefineEvent(IsAttack() ? SelfEvent::PLUNDER_LINEUP_RESTRAINT_ATTACK
                                                   : SelfEvent::PLUNDER_LINEUP_RESTRAINT_DEFENSE);
    });
}

const LineUp& PlunderllineUpUICtrl::Members() const { return PlunderUIModel::GetCurrentLineupData(); }
const LineUpCandidates& PlunderllineUpUICtrl::Candidates() const { return PlunderUIModel::Candidates(); }
void PlunderllineUpUICtrl::Filter(MonsterType type) { PlunderUIModel::ShowMonsterTypeData(type); }

bool PlunderllineUpUICtrl::Join(const LineUpDragon& dragon)
{
    const bool hasJoined = PlunderUIModel::Join(dragon);
    UpdateTutorialStep();
    return hasJoined;
}

void PlunderllineUpUICtrl::Leave(const LineUpDragon& dragon) { PlunderUIModel::OnCancelLineUp(dragon); }

Event<>& PlunderllineUpUICtrl::Renewed() { return PlunderUIModel::Event_RefreshBattleAndDefensiveUI(); }

void PlunderllineUpUICtrl::MembersShown()
{
    std::string power = SharedTexts::IntToString(float(LineUpPower::GetOwnerLineupCombat(Members())));
    std::string bonus = SharedTexts::Percent(HandbookModel::RoundedBonus());
    contentSizeText->SetText(Format("{0} <size=18>+{1}</size>", power, bonus));
}

// The lesson goes on when a dragon joins, and stays where it is when one leaves.
void PlunderllineUpUICtrl::UpdateTutorialStep()
{
    auto dragons = int32_t(MapMgr::AllBaseCampMonsterDic().Size());
    if (IsAttack()) TutorialMgr::SwitchPlunderLineUpTutorialIndex(CountOf(Members()), dragons);
}

void PlunderllineUpUICtrl::Open()
{
    plunderMainUI->SetActive(false);
    lineUpTitleText->SetText(IsAttack() ? attackTitle : defenceTitle);
    PlayUIAnimation(node, UIAnimationEnum::Appear).DarkenAtOnce();
    Begin();
    UpdateTutorialStep();
}

// The list does not scroll during the tutorial, which points at its first cells.
void PlunderllineUpUICtrl::Update()
{
    monsterList->ScrollView()->locked = !TutorialModel::IsTutorialComplete(TutorialSection::UnlockingPlunder);
}

void PlunderllineUpUICtrl::Close()
{
    PlayUIAnimation(node, UIAnimationEnum::Hide);
    plunderMainUI->SetActive(true);
    PlunderUIModel::RefreshLineUpList();
    PlunderUIModel::SetUiState(PlunderUIEnum::PlunderMainUI);
}
