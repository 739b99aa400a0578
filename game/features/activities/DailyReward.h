#pragma once
#include "engine/Names.h"
#include "game/map/widgets/HotSpot.h"

// The boat off the island that brings the daily gift. It shows the gift, or the time until it arrives.
class DailyReward : public HotSpot {
public:
    void Created() override;
    void Update() override;
    void Tapped() override;

    Node* FIELD(content);  // everything that is visible; switched off away from the island
    SpriteView* FIELD(fruitSprite);
    Node* FIELD(progressObject);
    VeliskSlider* FIELD(cooldownProgress);
    Label* FIELD(cooldownText);

private:
    void Redraw();
    void Receive();

    int64_t tmpSeconds = 0;  // server time of the last redraw
};
