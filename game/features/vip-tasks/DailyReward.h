#pragma once
#include "engine/Names.h"
#include "game/map/input/HotSpot.h"

// The boat off the island that brings the daily gift: it shows the gift, or how long it is still on its way.
class DailyReward : public HotSpot {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Update() override;
    void Tapped() override;

    Node* content = nullptr;  // all of it, for it is only seen on the island
    SpriteView* fruitSprite = nullptr;
    Node* progressObject = nullptr;
    VeliskSlider* cooldownProgress = nullptr;
    Label* cooldownText = nullptr;

private:
    void Redraw();
    void Receive();

    int32_t tmpSeconds = 0;  // for which it was drawn last
};
