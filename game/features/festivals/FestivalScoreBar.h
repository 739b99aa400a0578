#pragma once
#include "game/purse/ScoreAndExpBar.h"

// The bar with the points towards the next level of the large festival.
class FestivalScoreBar : public ScoreAndExpBar {
public:
    void Bind(Binder& binder) override;
    void Created() override;

protected:
    void Refresh(float seconds) override;
};
