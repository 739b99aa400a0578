#pragma once
#include "engine/Names.h"

class CommonItemFrame;
struct CommonRewardData;

// A prize on the wheel. A tap opens its description.
class LotteryActivityPrize : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshUI(const CommonRewardData& prize, bool isReceived);
    void SetAnimationStatus(bool show);  // plays the frame's shine, unless the prize has been won

    Node* animationIcon = nullptr;  // darkens the prize

private:
    CommonItemFrame* frame = nullptr;
    Button* itemButton = nullptr;
    Image* itemIcon = nullptr;
    Label* itemCount = nullptr;
    Node* receivedMark = nullptr;
    int32_t id = 0;
    bool received = false;
};
