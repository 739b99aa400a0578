#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/ExchangeActivityUIModel.h"

class MarketActivityItem;

// The market, which sells things for the player's currencies. Many of them can be bought only a few times.
class MarketActivityUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void InitMarketUI(ActivityTaskUIModel::Activity activity);

    Event<> Event_MarketActivityUIClose;

private:
    void Buy(const MarketActivityItem& row);

    Button* returnButton = nullptr;  // hidden, because the market's card has a button to close it
    Label *marketTitleText = nullptr, *timeText = nullptr;
    ListView* veliskWrapContent = nullptr;

    ActivityTaskUIModel::Activity data;
    std::vector<ActivityOffer> offers;
};
