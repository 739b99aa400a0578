#pragma once
#include "game/features/stamina/APOfferUI.h"

// Sells the action points that the player lacks for an adventure.
class APNotEnoughUICtrl : public APOfferUI {
public:
    static void Open(int32_t needed);  // the points that the adventure costs

    static inline GameEvent<> Event_BuyAPSucceed;  // the points were bought, and the adventure can begin

protected:
    int32_t WantedAP() const override { return needAP; }
    void Buy(int32_t points) override;

private:
    int32_t needAP = 0;
};
