#pragma once
#include "game/ui/UIBase.h"

class MapObject;

// The window of a stall in the Market of Wishes: the things that are wished for, how many of them the player has, and
// the reward.
class ExchangeActivityUI : public UIBase {
public:
    static void Open(MapObject& stall);

    void OnCreate() override;

    Label *FIELD(needCount), *FIELD(rewardCount), *FIELD(scoreCount), *FIELD(diamondCount);
    std::vector<Image*> FIELD(needIconArray), FIELD(rewardIconArray), FIELD(scoreIconArray);
    Image* FIELD(rewardRarity);
    Button *FIELD(needItem), *FIELD(rewardItem), *FIELD(rewardScore);
    Button *FIELD(deleteButton), *FIELD(completeButton), *FIELD(diamondButton);

private:
    void RefreshUI();
    void RefreshButton();
    void Answer(void (*answer)(MapObject& stall));

    Ref<MapObject> activityItem;  // the stall
};
