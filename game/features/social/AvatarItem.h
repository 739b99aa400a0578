#pragma once
#include "game/features/social/AvatarChoice.h"

// An avatar that players can choose for themselves.
class AvatarItem : public AvatarChoice {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    Tween PlayUnlock() override;

    Button* itemButton = nullptr;
    Image* avatarImage = nullptr;
    Image* selectedBg = nullptr;      // under chosen and locked ones
    Image* thirdPartyIcon = nullptr;  // whose picture it shows

protected:
    void SetUIShow(bool isUnlocked) override;
};
