#pragma once
#include "game/features/profile/UserInforModel.h"
#include "game/ui/UIBase.h"

class AvatarComponent;

// The second page of the profile: lists of all avatars and frames, a preview of the chosen one, and what unlocks
// the locked ones.
class UserInfor_AvatarInfor : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void ShowUI();  // begins with the avatar and the frame that the player wears

    Event<> Event_OnBackButtonClick;

private:
    using Choice = std::shared_ptr<AvatarData>;

    void RefreshRightUI(bool isShowAvatar);
    void RefreshPreview(const AvatarData& data);
    void Choose(const Choice& choice);
    void OnConfirmButtonClick();

    Button *avatarButton = nullptr, *avatarFrameButton = nullptr;  // the tabs
    Image *avatarImage = nullptr, *avatarFrameImage = nullptr;
    Label *avatarLabelText = nullptr, *avatarFrameLabelText = nullptr;
    ListView *headWrapContent = nullptr, *frameWrapContent = nullptr;
    AvatarComponent* avatarComponent = nullptr;
    Label* unlockDescribe = nullptr;
    VeliskSlider* unlockSlider = nullptr;
    Label* unlockProgress = nullptr;
    Button *backButton = nullptr, *confirmButton = nullptr;
    Image* confirmImage = nullptr;
    Label* confirmText = nullptr;

    Choice selectedAvatar, selectedFrame;
};
