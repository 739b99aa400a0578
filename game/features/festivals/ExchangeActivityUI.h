#pragma once
#include "game/ui/UIBase.h"

class MapObject;

// The window of a stall in the Market of Wishes: the things that are wished for, how many of them the player has, and
// the reward.
class ExchangeActivityUI : public UIBase {
public:
    static void Open(MapObject& stall);

    void Bind(Binder& binder) override;
    void OnCreate() override;

    Label *needCount = nullptr, *rewardCount = nullptr, *scoreCount = nullptr, *diamondCount = nullptr;
    std::vector<Image*> needIconArray, rewardIconArray, scoreIconArray;
    Image* rewardRarity = nullptr;
    Button *needItem = nullptr, *rewardItem = nullptr, *rewardScore = nullptr;
    Button *deleteButton = nullptr, *completeButton = nullptr, *diamondButton = nullptr;

private:
    void RefreshUI();
    void RefreshButton();
    void Answer(void (*answer)(MapObject& stall));

    Ref<MapObject> activityItem;  // the stall
};
