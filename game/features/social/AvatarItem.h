#pragma once
#include "game/features/social/AvatarChoice.h"

// An avatar that the player can choose.
class AvatarItem : public AvatarChoice {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    Tween PlayUnlock() override;

    Button* itemButton = nullptr;
    Image* avatarImage = nullptr;
    Image* selectedBg = nullptr;      // behind the picture; fades as the lock opens
    Image* thirdPartyIcon = nullptr;  // the outside account whose picture is shown

protected:
    void SetUIShow(bool isUnlocked) override;
};
