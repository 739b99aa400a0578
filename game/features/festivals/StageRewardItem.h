#pragma once
#include "engine/Names.h"

class CommonItemFrame;

// A stage beside the points bar of the festival's lottery: the points that it takes, and its reward.
class StageRewardItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(int32_t needed, int32_t reward, int32_t count);
    void SetReceived(bool isReceived);

private:
    CommonItemFrame* rewardFrame = nullptr;
    Button* rewardButton = nullptr;
    std::vector<Image*> rewardIcon;
    Label *rewardCount = nullptr, *needCount = nullptr;
    Node* received = nullptr;

    int32_t rewardID = 0;
};
