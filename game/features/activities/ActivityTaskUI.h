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

    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void Init();                            // shows the page from its beginning, with the first activity chosen
    void ShowActivity(int32_t activityId);  // for links from outside the game; an unknown id changes nothing

    ListView* veliskWrapContent = nullptr;
    Node *activityOpen = nullptr, *layoutTransform = nullptr;  // layoutTransform: shown while no activity is on
    Group* activityCanvasGroup = nullptr;
    Image* activityPanel = nullptr;
    Label *activityTitle = nullptr, *activitylinkDes = nullptr, *rechargeTimeText = nullptr;
    Node* rechargeClock = nullptr;

    Node *notExpanded = nullptr, *normolPanel = nullptr, *rechargeAreaPanel = nullptr;
    engine::Layout* layOutGrop = nullptr;
    Image *rechargeAreaImage = nullptr, *rechargeButtonImage = nullptr;
    Button* rechargeButton = nullptr;
    Label *rechargeButtonText = nullptr, *discountedPricesText = nullptr, *rechargeProgressText = nullptr;
    Node* discountBadge = nullptr;
    std::vector<ActivityNormolRewardItem*> allItemPredfList;

    RedeemActivityUI* redeemActivity = nullptr;
    RewardPoolActivityUI* rewardPoolActivity = nullptr;
    DiamondExchangeActivityUI* diamondExchangeActivity = nullptr;
    BasicExchangeActivityUI* basicExchangeActivityUI = nullptr;
    HighPurificationActivityUI* highPurificationActivity = nullptr;

private:
    void Choose(const Activity& activity);
    void FadeIn();
    void ShowOneActivity();
    void ShowOffer();
    void ShowRewards();

    Activity currentChoiceData;  // null while no activity is on
};
