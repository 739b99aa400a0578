#pragma once
#include "game/features/profile/AvatarChoice.h"

// A frame that the player can choose, shown around the player's avatar.
class AvatarFrameItem : public AvatarChoice {
public:
    void Created() override;
    Tween PlayUnlock() override;

    Button* FIELD(avatarFrameButton);
    Image* FIELD(avatarBg);
    Image* FIELD(iconImage);  // a head that shows how the frame fits
    Image* FIELD(avatarFrame);

protected:
    void SetUIShow(bool isUnlocked) override;
};
