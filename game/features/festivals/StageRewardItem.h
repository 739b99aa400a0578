#pragma once
#include "engine/Names.h"

class CommonItemFrame;

// What a stage of the lottery brings, beside its bar.
class StageRewardItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void SetData(int32_t needed, int32_t reward);
    void SetReceived(bool isReceived);

private:
    CommonItemFrame* rewardFrame = nullptr;
    Button* rewardButton = nullptr;
    std::vector<Image*> rewardIcon;
    Label* needCount = nullptr;
    Node* received = nullptr;

    int32_t rewardID = 0;
};
