#pragma once
#include "engine/Names.h"

class ActivityNormolRewardItem;
class HurtInformationItem;

namespace engine {
class Skeleton;
}

// The result of a fight with a boss: the damage of each dragon, the rewards, and the best dragon, which shows its
// attack when it is tapped.
class LeagueWarSettlement : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Init(int32_t boss);

private:
    void OnMonsterActionButtonClick();
    void PlayFloatingAnimation();
    void OnConfirmButtonClick();

    Node* background = nullptr;
    Node* holder = nullptr;  // floats up and down with bestMonster
    engine::Skeleton* bestMonster = nullptr;
    Button *monsterActionButton = nullptr, *confirmButton = nullptr;
    Node* segmentParticle = nullptr;
    Label* resultSelfText = nullptr;
    std::vector<HurtInformationItem*> selfList;
    std::vector<ActivityNormolRewardItem*> rewardList;
    engine::Tween floatingTweener;
    bool isPlayingAttackAnimation = false;
};
