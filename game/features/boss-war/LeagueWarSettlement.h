#pragma once
#include "engine/Names.h"

class ActivityNormolRewardItem;
class HurtInformationItem;

namespace engine {
class Skeleton;
}

// What an attack on the boss has come to: who dealt how much, the best of them, who shows off when he is tapped, and
// what it has won.
class LeagueWarSettlement : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Init(int32_t boss);

private:
    void ShowRewards();
    void ShowDamage();
    void OnMonsterActionButtonClick();
    void PlayFloatingAnimation();
    void OnConfirmButtonClick();

    Node* background = nullptr;
    Node* holder = nullptr;  // goes up and down
    engine::Skeleton* figure = nullptr;
    Button *monsterActionButton = nullptr, *confirmButton = nullptr;
    Node* segmentParticle = nullptr;
    Label* resultSelfText = nullptr;
    Node *hintText = nullptr, *fallenText = nullptr;  // why it was worth it, while the boss still stands and then
    std::vector<HurtInformationItem*> selfList;
    std::vector<ActivityNormolRewardItem*> rewardList;
    engine::Tween floatingTweener;
    bool isPlayingAttackAnimation = false;
};
