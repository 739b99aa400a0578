#pragma once
#include "game/features/handbook/HandbookItem.h"

// A chain of things that merge into each other.
class Handbook_ObjectTypeItem : public HandbookItem {
public:
    void Bind(Binder& binder) override;

    Image* unlockBackground = nullptr;
    Label* countText = nullptr;
};
