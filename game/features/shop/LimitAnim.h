#pragma once
#include "engine/Names.h"

// An hourglass with two pictures, between which the animators of templates can switch. Works like ShopUnlockAnim.
class LimitAnim : public Component {
public:
    void Bind(Binder& binder) override;
    void ShowFirstSprite();
    void ShowSecondSprite();

private:
    Image* lockImage = nullptr;
};
