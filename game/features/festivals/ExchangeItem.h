#pragma once
#include "engine/Names.h"
#include "game/map/entities/Speciality.h"

class ExchangeActivityItemSlider;

// Makes a map object a stall of the Market of Wishes. The stall shows what is wished for and how long the wish is good
// for. When that time is over, the stall disappears.
class ExchangeItem : public Speciality {
public:
    void OnTake() override;
    void Tapped() override;
    void Restored() override { InitializeExchangeActivityItem(); }
    void Woken() override { RefreshExchangeActivityItem(); }

    void InitializeExchangeActivityItem();  // call this after setting exchangeActivityItemID and deleteTimeStamp
    void RefreshExchangeActivityItem();     // shows how many of the wished things the player has
    static void RefreshAllActivityItem();

private:
    void RemoveIn(int64_t seconds);

    Node* FIELD(interactingIcon);  // until the festival's data has arrived
    SpriteView* FIELD(exchangeActivityItemIcon);
    Node* FIELD(completedIcon);
    ExchangeActivityItemSlider* FIELD(exchangeActivityItemSlider);
    int32_t deleteTimer = 0;
};
