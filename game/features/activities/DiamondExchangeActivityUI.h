#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityKind.h"
#include "game/features/activities/ActivityTaskUIModel.h"

class ActivityNormolRewardItem;

// Shows an activity that offers a single exchange, or an offer for a new level.
class DiamondExchangeActivityUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Init(ActivityTaskUIModel::Activity activity);

private:
    void RefreshPrice();
    void Buy();

    Label *activityTitleText = nullptr, *activityDesText = nullptr, *exchangeCostTitleText = nullptr,
          *rechargeProgressText = nullptr, *diamondBuyButtonText = nullptr;
    Button* diamondBuyButton = nullptr;
    Image *costTitleImage = nullptr, *costImage = nullptr;
    engine::Layout* layOutGrop = nullptr;
    std::vector<ActivityNormolRewardItem*> allItemPredfList;

    ActivityTaskUIModel::Activity currentChoiceData;
    ActivityOffer offer;
};
