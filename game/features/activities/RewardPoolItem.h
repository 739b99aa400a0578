#pragma once
#include "engine/Names.h"
#include "game/purse/CommonRewardData.h"

// A part of what a prize pool gives. A tap tells more about an object.
class RewardPoolItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Init(const CommonRewardData& reward);

private:
    Button* rewardPoolItem = nullptr;
    Image* iconImage = nullptr;
    Label* mountText = nullptr;
    int32_t itemId = 0;
};
