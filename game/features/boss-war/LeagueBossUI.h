#pragma once
#include "game/ui/UIBase.h"

class LeagueBossInProgressItem;
class LeagueWarSettlement;

// The panel over a fight with a boss: the boss's life, the player's dragons, the time, and the buttons for the speed
// and for leaving. The fight begins when the panel is shown. At its end the panel shows the result.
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
