#include "game/features/boss-war/LeagueBossReadyUI.h"

#include "game/core/SharedTexts.h"
#include "game/core/TimerMgr.h"
#include "game/features/boss-war/LeagueBossReadyModel.h"
#include "game/features/boss-war/LeagueBossUIModel.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/map/fights/Restraint.h"
#include "game/purse/ComUtil.h"
#include "game/tables/AllianceRows.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"

using Model = LeagueBossReadyModel;

FIELDS(LeagueBossReadyUI, LineUpPage, restraintIcon, refreshTimeText, costGemButton, costGemText)

void LeagueBossReadyUI::Created()
{
    LineUpPage::Created();
    closeButton->click.Add(this, &LeagueBossReadyUI::Close);
    for (Button* button : {conserveButton, costGemButton}) {
        button->click.Add(this, [this] { Model::Attack(Alive(this, [this] { Fight(); })); });
    }
}

const LineUp& LeagueBossReadyUI::Members() const { return Model::BattleLineUpList(); }
const LineUpCandidates& LeagueBossReadyUI::Candidates() const { return Model::Candidates(); }
void LeagueBossReadyUI::Filter(MonsterType type) { Model::ShowMonsterTypeData(type); }
bool LeagueBossReadyUI::Join(const LineUpDragon& dragon) { return Model::Join(dragon); }
void LeagueBossReadyUI::Leave(const LineUpDragon& dragon) { Model::OnCancelLineUp(dragon); }

Event<>& LeagueBossReadyUI::Renewed() { return Model::Event_RefreshBattleAndDefensiveUI(); }

void LeagueBossReadyUI::Update()
{
    int32_t price = Model::GetCostDiamondCount(), timer = Model::AttackRefreshTime();
    conserveButton->node->SetActive(price == 0);
    costGemButton->node->SetActive(price > 0);
    costGemText->SetText(Format("x{0}", price));
    ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, price, costGemText);
    bool isWaiting = price > 0 && TimerMgr::IsTimerOpen(timer);
    refreshTimeText->node->SetActive(isWaiting);
    if (!isWaiting) return;
    std::string wait = SharedTexts::GetMajorTimeStr(TimerMgr::GetRemainTimeToInt(timer));
    constexpr int32_t freeAgainInText = 25500047;
    refreshTimeText->SetText(freeAgainInText, wait);
}

void LeagueBossReadyUI::Open()
{
    const LeagueBossItemData* boss = LeagueBossUIModel::Chosen();
    if (!boss) return;
    const MonsterType type = Restraint::TypeOfFighter(boss->data->bossId);
    restraintIcon->sprite = SharedLooks::MonsterTypeSprite(Restraint::GetRestraintType(type));
    Model::InitData();  // the player may have renamed dragons meanwhile
    PlayUIAnimation(node, UIAnimationEnum::Appear, UIAnimationDirEnum::PlayerSet);
    Begin();
}

void LeagueBossReadyUI::Fight()
{
    Close();
    WorldWarMgr::InitLeagueBoss();
}

void LeagueBossReadyUI::Close() { PlayUIAnimation(node, UIAnimationEnum::Hide, UIAnimationDirEnum::PlayerSet); }
