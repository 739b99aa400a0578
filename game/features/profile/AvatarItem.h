#pragma once
#include "game/features/profile/AvatarChoice.h"

// An avatar that the player can choose.
class AvatarItem : public AvatarChoice {
public:
    void Created() override;
    Tween PlayUnlock() override;

    Button* FIELD(itemButton);
    Image* FIELD(avatarImage);
    Image* FIELD(selectedBg);      // background of the picture; fades during the unlock animation
    Image* FIELD(thirdPartyIcon);  // logo of the platform from whose account the picture comes

protected:
    void SetUIShow(bool isUnlocked) override;
};
