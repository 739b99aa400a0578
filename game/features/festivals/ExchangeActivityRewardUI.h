#pragma once
#include "game/ui/UIBase.h"

class CommonItemFrame;
struct CommonRewardData;

// A stage of the points in the Market of Wishes, with its reward.
class ExchangeActivityRewardItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void RefreshUI(int32_t index, const CommonRewardData& reward);
    std::vector<Node*> AnimationTrans() const;  // the parts that move when the row comes in, in this order

    CommonItemFrame* itemFrame = nullptr;
    Button* itemButton = nullptr;
    std::vector<Image*> itemIcon;
    Label *itemCount = nullptr, *score_Current = nullptr, *score_Other = nullptr;
    Node *received = nullptr, *canReceived = nullptr;
    Image* scoreIcon = nullptr;

private:
    int32_t id = 0;
};

// All stages of the points in the Market of Wishes. One button claims the rewards of those that are reached.
class ExchangeActivityRewardUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

    Label *countdown = nullptr, *currentScore = nullptr;
    VeliskSlider* scoreProgress = nullptr;
    std::vector<ExchangeActivityRewardItem*> rewardArray;
    Button* receiveButton = nullptr;
    Image* receiveIcon = nullptr;
    Label* canReceiveCount = nullptr;
    Node* receiveRedPoint = nullptr;

private:
    void RefreshUI();
};
