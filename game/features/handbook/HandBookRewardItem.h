#pragma once
#include "engine/Names.h"

class HandBookRewardData;
class HandBookReward_RewardItem;

// A row of the panel with handbook rewards: the goal, the progress and the reward.
class HandBookRewardItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void SetData(std::shared_ptr<HandBookRewardData> line);

    Image* icon = nullptr;
    Label* desText = nullptr;
    VeliskSlider* sliderValue = nullptr;
    Label* sliderText = nullptr;
    Button* recieveButton = nullptr;
    Image* recieveButtonImage = nullptr;
    Label* recieveButtonText = nullptr;
    Node* rewardAllRecieve = nullptr;
    std::vector<HandBookReward_RewardItem*> handBookReward_RewardItems;

private:
    void RefreshUI();
    std::shared_ptr<HandBookRewardData> data;
};
