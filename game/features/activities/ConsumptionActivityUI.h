#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

class ConsumptionActivityItem;
class LotteryActivityPanel;
class MarketActivityUI;

// The page of the market and the wheel. A single one of them is simply there; of several each has a card, which opens
// with a tap and pushes the others aside.
class ConsumptionActivityUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void ShowUI();

private:
    Routine ShowAnew();
    void ShowOneActivity(ActivityTaskUIModel::Activity activity);  // null: none
    void DataChanged(int32_t id, ActivityUIType page);
    void Widen(ConsumptionActivityItem& card);
    Routine Open();
    Routine Close();
    void Slide(int32_t direction);  // 1 moves the cards aside, -1 back

    MarketActivityUI* marketActivityUI = nullptr;
    LotteryActivityPanel* rouletteActivityUI = nullptr;
    Button* returnButton = nullptr;  // from the wheel to the cards; the market has its own
    ListView* veliskWrapContent = nullptr;
    Group* contentParent = nullptr;   // around what is open
    Node* layoutTransform = nullptr;  // seen while there is nothing
    Node* mask = nullptr;             // stops touches while cards move

    std::vector<ActivityTaskUIModel::Activity> cards;
    ActivityTaskUIModel::Activity currentChoiceData;            // what is open
    ConsumptionActivityItem* currentConsumptionItem = nullptr;  // its card, if it has one
    float wayToMiddle = 0;                                      // of that card
};
