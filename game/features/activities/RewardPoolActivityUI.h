#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

class ActivityNormolRewardItem;
class RewardPoolItem;

// Shows a prize pool. Playing adds shares of its rewards to the pool, and the player can buy all gathered shares at
// once for real money.
class RewardPoolActivityUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void Init(ActivityTaskUIModel::Activity activity);

private:
    void ShowRewards();
    void ShowProgress();
    void RefreshAnimation(bool isFilled);
    void OnShowCurrentRewardButtonClick();

    Label *deslinkText = nullptr, *scheduleText = nullptr;
    Label *rechargeButtonText = nullptr, *rewardPoolTimeText = nullptr;
    Node* upBg = nullptr;  // banner behind the rewards, as wide as they need
    Image* upIconImage = nullptr;
    engine::Layout* showItemPanel = nullptr;
    std::vector<RewardPoolItem*> threeRewardPoolItemTip;
    Image *sliderSchedule = nullptr, *lightImage = nullptr;
    Button *rechargeButton = nullptr, *showCurrentRewardButton = nullptr;
    Node* showCurrentRewardAnimation = nullptr;  // a present that hops out of the pool
    Group* showItemBG = nullptr;                 // the bubble that tells how much has gathered
    ActivityNormolRewardItem* rewardItemPredf = nullptr;
    bool showSmallItem = false;  // the bubble is open, and closes with the next touch

    ActivityTaskUIModel::Activity data;
    Tween hopping;
};
