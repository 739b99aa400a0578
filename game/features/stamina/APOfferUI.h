#pragma once
#include "game/ui/UIBase.h"

// The base of the dialogs that sell action points. It shows how many points the player lacks and what they cost. Both
// numbers fall while points come back by themselves; at 0 the player cannot buy.
class APOfferUI : public UIBase {
public:
    void OnCreate() override;

protected:
    virtual int32_t WantedAP() const = 0;
    virtual void Buy(int32_t points) = 0;  // only called when the player has enough gems
    void RefreshShow();

    Label* FIELD(countText);
    Button* FIELD(diamondButton);
    Image* FIELD(diamondImage);
    Label* FIELD(diamondCount);

private:
    int32_t Supplement() const;  // the points to buy
    void OnDiamondButtonClick();
};
