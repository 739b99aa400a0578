#pragma once
#include "game/purse/Counter.h"

// The bar at the top of the screen that shows the player's experience on the island. Derived bars show the points of a
// chapter or a festival.
class ScoreAndExpBar : public Counter {
public:
    void Created() override;

    void RefreshValueWithoutAnimation() override;
    void RefreshValueWithAnimation() override;

    Label* FIELD(scoreValueText);
    Label* FIELD(scoreTitleText);  // how much the next level takes: " / 240"
    VeliskSlider* FIELD(slider);

protected:
    Label& Number() const override { return *scoreValueText; }
    virtual void Refresh(float seconds);
    void ShowLevel(int32_t reached, int32_t needed, float seconds);  // needed: 0 on the highest level

private:
    int32_t limit = 0;  // points needed to complete the level that is shown
};
