#pragma once
#include "game/ui/UIBase.h"

// The window that lists what was won, with a row for each rarity and the rarest first.
//     PlunderRewardUI::Open(Words::Loot, haul);
class PlunderRewardUI : public UIBase {
public:
    using Items = Dict<int32_t, int32_t>;  // how many of each item, by its id
    static void Open(int32_t title, const Items& items);

    void OnCreate() override;

private:
    void Fill(int32_t title, const Items& items);

    Label* FIELD(titleText);
    ListView* FIELD(rewardList);
    std::map<int32_t, Items, std::greater<>> byRarity;
};
