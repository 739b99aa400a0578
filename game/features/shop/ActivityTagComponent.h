#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityKind.h"

class ActivityShopItem;

// The shop's page for the market, an activity that is on from time to time.
class ActivityTagComponent : public Component {
public:
    void Created() override;

    void RefreshContent();

private:
    void Buy(const ActivityShopItem& card);

    ListView* FIELD(wrapContent);
    Node* FIELD(closed);  // seen when there is no market

    std::vector<ActivityOffer> offers;
    int32_t activityID = 0;
};
