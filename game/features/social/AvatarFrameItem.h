#pragma once
#include "game/features/social/AvatarChoice.h"

// A frame that players can choose for their avatar.
class AvatarFrameItem : public AvatarChoice {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    Tween PlayUnlock() override;

    Button* avatarFrameButton = nullptr;
    Image* avatarBg = nullptr;
    Image* iconImage = nullptr;  // the face
    Image* avatarFrame = nullptr;

protected:
    void SetUIShow(bool isUnlocked) override;
};
