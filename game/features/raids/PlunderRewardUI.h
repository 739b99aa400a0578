#pragma once
#include "game/ui/UIBase.h"

// Lists what was won, the rarest first: a row for each rarity.
//     PlunderRewardUI::Open(L10NMgr::GetText(Words::Loot), haul);
class PlunderRewardUI : public UIBase {
public:
    using Items = Dict<int32_t, int32_t>;  // objects by their ids, with how many of each
    static void Open(const std::string& title, const Items& items);

    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

private:
    void Fill(const std::string& title, const Items& items);

    Node* rewardPanel = nullptr;
    Label* titleText = nullptr;
    ListView* rewardList = nullptr;
    Button* okButton = nullptr;
    std::map<int32_t, Items, std::greater<>> byRarity;
};
