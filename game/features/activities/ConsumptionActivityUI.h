#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

class ConsumptionActivityItem;
class LotteryActivityPanel;
class MarketActivityUI;

// The page of the market and the wheel. If only one of them is on, the page shows it at once. Else each has a card; a
// tap opens the card, which pushes the others aside.
class ConsumptionActivityUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void ShowUI();

private:
    Routine ShowAnew();
    void ShowOneActivity(ActivityTaskUIModel::Activity activity);  // null hides both market and wheel
    void DataChanged(int32_t id, ActivityUIType page);
    void Widen(ConsumptionActivityItem& card);
    Routine Open();
    Routine Close();
    void Slide(int32_t direction);  // 1 moves the cards aside, -1 back

    MarketActivityUI* marketActivityUI = nullptr;
    LotteryActivityPanel* rouletteActivityUI = nullptr;
    Button* returnButton = nullptr;  // from the wheel to the cards; the market has its own
    ListView* veliskWrapContent = nullptr;
    Group* contentParent = nullptr;   // holds the open market or wheel
    Node* layoutTransform = nullptr;  // shown while there is neither market nor wheel
    Node* mask = nullptr;             // stops touches while cards move

    std::vector<ActivityTaskUIModel::Activity> cards;
    ActivityTaskUIModel::Activity currentChoiceData;            // the open market or wheel, or null
    ConsumptionActivityItem* currentConsumptionItem = nullptr;  // its card; null if it has none
    float wayToMiddle = 0;                                      // how far that card moves to reach the middle
};
