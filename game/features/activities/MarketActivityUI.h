#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/features/activities/ExchangeActivityUIModel.h"

class MarketActivityItem;

// The market: things for the player's currencies, many of them only a few times.
class MarketActivityUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void InitMarketUI(ActivityTaskUIModel::Activity activity);

    Event<> Event_MarketActivityUIClose;
    Button* returnButton = nullptr;  // for whoever shows the market as one of several things

private:
    void Buy(const MarketActivityItem& row);

    Label *marketTitleText = nullptr, *timeText = nullptr;
    ListView* veliskWrapContent = nullptr;

    ActivityTaskUIModel::Activity data;
    std::vector<ActivityOffer> offers;
};
