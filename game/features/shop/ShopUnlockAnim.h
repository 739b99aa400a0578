#pragma once
#include "engine/Names.h"

// A lock that opens and closes. The animators of templates can call both actions:
//     states=rattle:0.6!ShowFirstSprite@0.3!ShowSecondSprite@0.6
class ShopUnlockAnim : public Component {
public:
    void Bind(Binder& binder) override;
    void ShowFirstSprite();   // the open lock
    void ShowSecondSprite();  // the closed lock

private:
    Image* lockImage = nullptr;
};
