#pragma once
#include "game/ui/UIBase.h"

struct MapUnlockData;

// The panel that offers a locked high-end area. The shop has it, because some of these areas are sold for money.
class AreaOffer : public UIBase {
public:
    static void Open(const MapUnlockData& area);

    virtual void InitData(const MapUnlockData& area) = 0;
};
