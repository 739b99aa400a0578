#pragma once
#include "game/purse/Counter.h"

// What the player collects where they are: experience on the island. Chapters and festivals have bars of their own for
// their points.
class ScoreAndExpBar : public Counter {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void RefreshValueWithoutAnimation() override;
    void RefreshValueWithAnimation() override;

    Label* scoreValueText = nullptr;
    Label* scoreTitleText = nullptr;  // what the next level takes: "/240"
    VeliskSlider* slider = nullptr;

protected:
    Label& Number() const override { return *scoreValueText; }
    virtual void Refresh(float seconds);
    void ShowLevel(int32_t reached, int32_t needed, float seconds);  // needed 0: on the highest one

private:
    void PlaceInTheMiddle(const std::string& reached);

    int32_t limit = 0;  // of the level that is shown
};
