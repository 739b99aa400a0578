#include "game/features/boss-war/LeagueWarSettlement.h"

#include "engine/motion/Skeleton.h"
#include "game/features/boss-war/LeagueWarReport.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/squads/HurtInformationItem.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/ActivityNormolRewardItem.h"
#include "game/ui/UIAnimation.h"

COMPONENT(LeagueWarSettlement)

void LeagueWarSettlement::Created()
{
    confirmButton->click.Add(this, &LeagueWarSettlement::OnConfirmButtonClick);
    monsterActionButton->click.Add(this, &LeagueWarSettlement::OnMonsterActionButtonClick);
    bestMonster->completed.Add(this, [this](const std::string& move) {
        if (move != "attack") return;
        bestMonster->Set(0, "idle", true);
        PlayFloatingAnimation();
    });
}

void LeagueWarSettlement::Init(int32_t)
{
    node->SetActive(true);
    segmentParticle->SetActive(false);
    PlayUIAnimation(background, UIAnimationEnum::Appear)
        .SetMaskColor(Color(0, 0, 0, 1))
        .SetMaskAlphaIntervalValue(0, 0.8f)
        .OnUIComplete(Alive(this, [this] { segmentParticle->SetActive(true); }));
    ActivityNormolRewardItem::ShowAll(rewardList, LeagueWarReport::RewardDataList());
    HurtInformationItem::ShowSide(HurtInformationModel::SelfList(), selfList, resultSelfText);
    bestMonster->SetData(std::to_string(HurtInformationModel::MaxId()));
    bestMonster->Set(0, "idle", true);
    PlayFloatingAnimation();
}

// ---- the dragon with the most damage

void LeagueWarSettlement::PlayFloatingAnimation()
{
    isPlayingAttackAnimation = false;
    if (!floatingTweener.Running()) floatingTweener = AnimMgr::PlayFloatingAnimation(holder, -30, 30, 0.8f);
    floatingTweener.Play();
}

void LeagueWarSettlement::OnMonsterActionButtonClick()
{
    if (std::exchange(isPlayingAttackAnimation, true)) return;
    floatingTweener.Pause();
    bestMonster->Set(0, "attack", false);
}

void LeagueWarSettlement::OnConfirmButtonClick()
{
    HideUIAnimation(background);
    WorldWarMgr::Recovery();
}
