#pragma once
#include "game/ui/UIBase.h"

class LeagueBossInProgressItem;
class LeagueWarSettlement;

// What stands over the fight against the alliance's boss: his life, the player's dragons, the time, the speed and the
// way out. Showing it begins the fight, and when that is over it tells what came of it.
class LeagueBossUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

private:
    void OnAddSpeedButtonClick();

    Button* exitButton = nullptr;
    VeliskSlider* lifeBar = nullptr;
    Label *lifeText = nullptr, *timeText = nullptr;
    Button* addSpeedButton = nullptr;
    Label* addSpeedText = nullptr;
    std::vector<LeagueBossInProgressItem*> allPlunderList;
    LeagueWarSettlement* leagueWarSettlement = nullptr;
};
