#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

class ActivityNormolRewardItem;
class RewardPoolItem;

// Shows a prize pool. Playing adds shares of its rewards to the pool, and the player can buy all gathered shares at
// once for real money.
class RewardPoolActivityUI : public Component {
public:
    void Created() override;
    void Update() override;

    void Init(ActivityTaskUIModel::Activity activity);

private:
    void ShowRewards();
    void ShowProgress();
    void RefreshAnimation(bool isFilled);
    void OnShowCurrentRewardButtonClick();

    Label *FIELD(deslinkText), *FIELD(scheduleText);
    Label *FIELD(rechargeButtonText), *FIELD(rewardPoolTimeText);
    Node* FIELD(upBg);  // banner behind the rewards, as wide as they need
    Image* FIELD(upIconImage);
    engine::Layout* FIELD(showItemPanel);
    std::vector<RewardPoolItem*> FIELD(threeRewardPoolItemTip);
    Image *FIELD(sliderSchedule), *FIELD(lightImage);
    Button *FIELD(rechargeButton), *FIELD(showCurrentRewardButton);
    Node* FIELD(showCurrentRewardAnimation);  // a present that hops out of the pool
    Group* FIELD(showItemBG);                 // the bubble that tells how much has gathered
    ActivityNormolRewardItem* FIELD(rewardItemPredf);
    bool showSmallItem = false;  // the bubble is open, and closes with the next touch

    ActivityTaskUIModel::Activity data;
    Tween hopping;
};
