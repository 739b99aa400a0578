#pragma once
#include "game/features/handbook/HandbookItem.h"

// A part of the handbook, such as all dragons.
class Handbook_GroupItem : public HandbookItem {
public:
    void Bind(Binder& binder) override;

    Image* unlockBackground = nullptr;
    Label* countText = nullptr;
};
