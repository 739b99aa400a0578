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
    void Created() override;
    void Init(int32_t boss);

private:
    void OnMonsterActionButtonClick();
    void PlayFloatingAnimation();
    void OnConfirmButtonClick();

    Node* FIELD(background);
    Node* FIELD(holder);  // floats up and down with bestMonster
    engine::Skeleton* FIELD(bestMonster);
    Button *FIELD(monsterActionButton), *FIELD(confirmButton);
    Node* FIELD(segmentParticle);
    Label* FIELD(resultSelfText);
    std::vector<HurtInformationItem*> FIELD(selfList);
    std::vector<ActivityNormolRewardItem*> FIELD(rewardList);
    engine::Tween floatingTweener;
    bool isPlayingAttackAnimation = false;
};
