#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

class ActivityNormolRewardItem;
class BasicExchangeActivityUI;
class DiamondExchangeActivityUI;
class HighPurificationActivityUI;
class RedeemActivityUI;
class RewardPoolActivityUI;

// The page of offers in the activity window: their list, and beside it the offer that the player has chosen. Offers for
// real money share one layout; each other kind has a panel of its own.
class ActivityTaskUI : public Component {
public:
    using Activity = ActivityTaskUIModel::Activity;

    static constexpr Color NormolTextColor = Color::Hex(0xF2F3E4), GreyTextColor = Color::Hex(0xBFBFBF);  // of prices

    void Created() override;
    void Update() override;

    void Init();                            // shows the page from its beginning, with the first activity chosen
    void ShowActivity(int32_t activityId);  // for links from outside the game; an unknown id changes nothing

    ListView* FIELD(veliskWrapContent);
    Node *FIELD(activityOpen), *FIELD(layoutTransform);  // layoutTransform: shown while no activity is on
    Group* FIELD(activityCanvasGroup);
    Image* FIELD(activityPanel);
    Label *FIELD(activityTitle), *FIELD(activitylinkDes), *FIELD(rechargeTimeText);
    Node* FIELD(rechargeClock);

    Node *FIELD(notExpanded), *FIELD(normolPanel), *FIELD(rechargeAreaPanel);
    engine::Layout* FIELD(layOutGrop);
    Image *FIELD(rechargeAreaImage), *FIELD(rechargeButtonImage);
    Button* FIELD(rechargeButton);
    Label *FIELD(rechargeButtonText), *FIELD(discountedPricesText), *FIELD(rechargeProgressText);
    Node* FIELD(discountBadge);
    std::vector<ActivityNormolRewardItem*> FIELD(allItemPredfList);

    RedeemActivityUI* FIELD(redeemActivity);
    RewardPoolActivityUI* FIELD(rewardPoolActivity);
    DiamondExchangeActivityUI* FIELD(diamondExchangeActivity);
    BasicExchangeActivityUI* FIELD(basicExchangeActivityUI);
    HighPurificationActivityUI* FIELD(highPurificationActivity);

private:
    void Choose(const Activity& activity);
    void FadeIn();
    void ShowOneActivity();
    void ShowOffer();
    void ShowRewards();

    Activity currentChoiceData;  // null while no activity is on
};
