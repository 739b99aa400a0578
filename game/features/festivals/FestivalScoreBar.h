#pragma once
#include "game/purse/ScoreAndExpBar.h"

// The points towards the festival's next level.
class FestivalScoreBar : public ScoreAndExpBar {
public:
    void Bind(Binder& binder) override;

protected:
    void Refresh(float seconds) override;
};
