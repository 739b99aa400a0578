#pragma once
#include "game/features/profile/AvatarChoice.h"

// An avatar that the player can choose.
class AvatarItem : public AvatarChoice {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    Tween PlayUnlock() override;

    Button* itemButton = nullptr;
    Image* avatarImage = nullptr;
    Image* selectedBg = nullptr;      // background of the picture; fades during the unlock animation
    Image* thirdPartyIcon = nullptr;  // logo of the platform from whose account the picture comes

protected:
    void SetUIShow(bool isUnlocked) override;
};
