#pragma once
#include "game/features/profile/AvatarChoice.h"

// A frame that the player can choose, shown around the player's avatar.
class AvatarFrameItem : public AvatarChoice {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    Tween PlayUnlock() override;

    Button* avatarFrameButton = nullptr;
    Image* avatarBg = nullptr;
    Image* iconImage = nullptr;  // a head that shows how the frame fits
    Image* avatarFrame = nullptr;

protected:
    void SetUIShow(bool isUnlocked) override;
};
