#pragma once
#include "engine/Names.h"
#include "game/features/activities/ActivityTaskUIModel.h"

class ActivityNormolRewardItem;
class BasicExchangeActivityUI;
class DiamondExchangeActivityUI;
class HighPurificationActivityUI;
class RedeemActivityUI;
class RewardPoolActivityUI;

// The page of offers in the window of all activities: their list, and the chosen one beside it. What is sold for money
// looks alike; other kinds have panels of their own.
class ActivityTaskUI : public Component {
public:
    using Activity = ActivityTaskUIModel::Activity;

    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;

    void Init();                            // whenever the page is opened, with the first activity
    void ShowActivity(int32_t activityId);  // which a link from outside names

    ListView* veliskWrapContent = nullptr;
    Node *activityOpen = nullptr, *layoutTransform = nullptr;  // the latter while nothing is on
    Group* activityCanvasGroup = nullptr;
    Image* activityPanel = nullptr;
    Label *activityTitle = nullptr, *activitylinkDes = nullptr, *rechargeTimeText = nullptr;
    Node* rechargeClock = nullptr;

    Node *notExpanded = nullptr, *normolPanel = nullptr, *rechargeAreaPanel = nullptr;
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
    void ShowOneActivity();
    void ShowOffer();
    void ShowRewards();

    Activity currentChoiceData;  // null while nothing is on
};
