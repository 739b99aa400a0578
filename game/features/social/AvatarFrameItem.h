#pragma once
#include "engine/Names.h"

// A frame that players can choose for their avatar.
class AvatarFrameItem : public engine::VeliskWrapContentItem {
public:
    void Bind(Binder& binder) override;

    Button* avatarFrameButton = nullptr;
    Image* avatarBg = nullptr;
    Image* iconImage = nullptr;  // where the face will be
    Image* avatarFrame = nullptr;
    Image* iconSelected = nullptr;
    Image* iconLocked = nullptr;
    Image* iconUnlocked = nullptr;  // only while the lock opens
};
