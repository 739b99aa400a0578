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
    void Bind(Binder& binder) override;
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

    MarketActivityUI* marketActivityUI = nullptr;
    LotteryActivityPanel* rouletteActivityUI = nullptr;
    ListView* veliskWrapContent = nullptr;
    Node* contentParent = nullptr;    // holds the market and the wheel while no card shows them
    Node* layoutTransform = nullptr;  // shown while there is neither market nor wheel
    Group* treeAnimation = nullptr;   // lies behind a wide card
    Node* mask = nullptr;             // stops touches while cards move

    std::vector<ActivityTaskUIModel::Activity> cards;
    ActivityTaskUIModel::Activity currentChoiceData;  // what the wide card shows; null while all cards are narrow
};
