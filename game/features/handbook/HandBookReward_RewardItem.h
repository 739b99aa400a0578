#pragma once
#include "engine/Names.h"

class CommonItemFrame;

// A thing that a handbook reward holds. A tap tells what it is.
class HandBookReward_RewardItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void InitData(int32_t id, int32_t count);

    Button* itemButton = nullptr;
    Image* icon = nullptr;
    Label* itemCount = nullptr;
    CommonItemFrame* commonItemFrame = nullptr;

private:
    int32_t id = 0;
};
