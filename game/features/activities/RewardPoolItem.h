#pragma once
#include "engine/Names.h"
#include "game/purse/CommonRewardData.h"

// A reward of a prize pool. A tap on an object opens its description.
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
