#pragma once
#include "game/features/stamina/APOfferUI.h"

// Offers the action points that an adventure takes and the player lacks.
class APNotEnoughUICtrl : public APOfferUI {
public:
    static void Open(int32_t needed);

    void Bind(Binder& binder) override;
    void OnCreate() override;

    static Event<>& Event_BuyAPSucceed();  // the adventure can begin

protected:
    int32_t WantedAP() const override { return needAP; }
    void Buy(int32_t points) override;

private:
    int32_t needAP = 0;
};
