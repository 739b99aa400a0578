#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

class ConsumptionActivityItem;
class LotteryActivityPanel;
class MarketActivityUI;

// The page of markets and wheels. Each has a card, which widens when the player taps it and then shows the market or
// wheel. The button on the card makes it narrow again.
class ConsumptionActivityUI : public Component {
public:
    void Created() override;

    void ShowUI();  // shows the wheel if one is on, else the cards

private:
    void ShowCards();  // whatever was open before
    void RefreshCards();
    void ShowOneActivity();
    void DataChanged(int32_t id, ActivityUIType page);
    void Widen(ConsumptionActivityItem& card);
    void Fold(ConsumptionActivityItem& card);
    void ConsumptionAnimationOver();
    void MovePanels(Node* parent);
    Routine ShowMask(Vec2 size);

    MarketActivityUI* FIELD(marketActivityUI);
    LotteryActivityPanel* FIELD(rouletteActivityUI);
    ListView* FIELD(veliskWrapContent);
    Node* FIELD(contentParent);    // holds the market and the wheel while no card shows them
    Node* FIELD(layoutTransform);  // shown while there is neither market nor wheel
    Group* FIELD(treeAnimation);   // lies behind a wide card
    Node* FIELD(mask);             // stops touches while cards move

    std::vector<ActivityTaskUIModel::Activity> cards;
    ActivityTaskUIModel::Activity currentChoiceData;  // what the wide card shows; null while all cards are narrow
};
