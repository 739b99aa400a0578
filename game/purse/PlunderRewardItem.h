#pragma once
#include "engine/Names.h"
#include "engine/ui/VeliskWrapContentItem.h"

class ActivityNormolRewardItem;

// A row of PlunderRewardUI: the items of one rarity, five to a line.
class PlunderRewardItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Show(int32_t rarity, const Dict<int32_t, int32_t>& items);

private:
    Node* card = nullptr;
    Image *rarityImageMask = nullptr, *rarityImage = nullptr;
    Label* rarityText = nullptr;
    Node* panel = nullptr;
    ActivityNormolRewardItem* rewardItemPredf = nullptr;
    std::vector<ActivityNormolRewardItem*> cells;
};
