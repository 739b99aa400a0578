#pragma once
#include "engine/Names.h"

// An avatar that players can choose for themselves, behind its lock until they have earned it.
class AvatarItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;

    Button* itemButton = nullptr;
    Image* avatarImage = nullptr;
    Image* selectedBg = nullptr;  // under chosen and locked ones
    Image* iconSelected = nullptr;
    Image* iconLocked = nullptr;
    Image* iconUnlocked = nullptr;  // only while the lock opens
    Image* thirdPartyIcon = nullptr;
};
