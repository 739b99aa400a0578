#include "game/features/boss-war/LeagueWarSettlement.h"

#include "engine/motion/Skeleton.h"
#include "game/core/SharedTexts.h"
#include "game/features/activities/ActivityNormolRewardItem.h"
#include "game/features/boss-war/LeagueWarReport.h"
#include "game/features/boss-war/WorldWarMgr.h"
#include "game/features/squads/HurtInformationItem.h"
#include "game/presentation/AnimMgr.h"
#include "game/ui/UIAnimation.h"

FIELDS(LeagueWarSettlement, Component, background, holder, figure, monsterActionButton, confirmButton, segmentParticle,
       resultSelfText, selfList, rewardList)

void LeagueWarSettlement::Created()
{
    confirmButton->click.Add(this, &LeagueWarSettlement::OnConfirmButtonClick);
    monsterActionButton->click.Add(this, &LeagueWarSettlement::OnMonsterActionButtonClick);
    figure->completed.Add(this, [this](const std::string& move) {
        if (move != "attack") return;
        figure->Set(0, "idle", true);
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
    ShowRewards();
    ShowDamage();
    figure->SetData(std::to_string(HurtInformationModel::MaxId()));
    figure->Set(0, "idle", true);
    PlayFloatingAnimation();
}

void LeagueWarSettlement::ShowRewards()
{
    const std::vector<CommonRewardData>& rewards = LeagueWarReport::RewardDataList();
    for (size_t i = 0; i < rewardList.size(); i++) {
        rewardList[i]->node->SetActive(i < rewards.size());
        if (i < rewards.size()) rewardList[i]->Init(rewards[i].rewardID, rewards[i].rewardCount);
    }
}

void LeagueWarSettlement::ShowDamage()
{
    const std::vector<HurtInformationModel::Entry>& dragons = HurtInformationModel::SelfList();
    int64_t all = 0;
    for (size_t i = 0; i < selfList.size(); i++) {
        selfList[i]->node->SetActive(i < dragons.size());
        if (i >= dragons.size()) continue;
        selfList[i]->Show(dragons[i], HurtInformationModel::MaxValue());
        all += dragons[i].hurtValue;
    }
    resultSelfText->SetText(SharedTexts::IntToString(float(all)));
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
    figure->Set(0, "attack", false);
}

void LeagueWarSettlement::OnConfirmButtonClick()
{
    HideUIAnimation(background);
    WorldWarMgr::Recovery();
}
