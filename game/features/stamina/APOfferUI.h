#pragma once
#include "game/ui/UIBase.h"

// The dialogs that sell action points: how many the player lacks, and what they cost. Both fall while points come back
// by themselves; when none is lacking any more, there is nothing to buy.
class APOfferUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;

protected:
    virtual int32_t WantedAP() const = 0;
    virtual void Buy(int32_t points) = 0;  // the player can pay
    void RefreshShow();

    Node* backGround = nullptr;
    Label *titleText = nullptr, *describeText = nullptr, *tipText = nullptr;
    Label* countText = nullptr;
    Button *closeButton = nullptr, *diamondButton = nullptr;
    Image* diamondImage = nullptr;
    Label* diamondCount = nullptr;

private:
    int32_t Supplement() const;  // the points to buy
    void OnDiamondButtonClick();
};
