#pragma once
#include "engine/Names.h"

class StageRewardItem;

// How far the draws of the festival's lottery have come, and what waits on the way.
class StageRewardSubView : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

    void Initialize();             // with the stages of the month
    void PlayProgressAnimation();  // after a draw

private:
    void RefreshStageRewardValue();
    void RefreshLotteryProgress(bool animation);

    VeliskSlider* currentProgress = nullptr;
    Label* currentProgressText = nullptr;
    std::vector<StageRewardItem*> rewardItemList;
    Node *fillArea = nullptr, *textPosition = nullptr, *vfxPosition = nullptr;
};
