#pragma once
#include "engine/Names.h"

class StageRewardItem;

// The bar with the points of the festival's lottery, and the stages along it.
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
