#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityKind.h"
#include "game/features/activities/ActivityTaskUIModel.h"

class ActivityNormolRewardItem;

// Shows an activity that offers a single exchange, or an offer for a new level.
class DiamondExchangeActivityUI : public Component {
public:
    void Created() override;

    void Init(ActivityTaskUIModel::Activity activity);

private:
    void RefreshPrice();
    void Buy();

    Label *FIELD(activityTitleText), *FIELD(activityDesText), *FIELD(exchangeCostTitleText);
    Label *FIELD(rechargeProgressText), *FIELD(diamondBuyButtonText);
    Button* FIELD(diamondBuyButton);
    Image *FIELD(costTitleImage), *FIELD(costImage);
    engine::Layout* FIELD(layOutGrop);
    std::vector<ActivityNormolRewardItem*> FIELD(allItemPredfList);

    ActivityTaskUIModel::Activity currentChoiceData;
    ActivityOffer offer;
};
