#include "game/features/profile/UserInfor_AvatarInfor.h"

#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/features/profile/AvatarFrameItem.h"
#include "game/features/profile/AvatarItem.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/presentation/AnimMgr.h"
#include "game/storage/AccountData.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIUtil.h"

FIELDS(UserInfor_AvatarInfor, Component, avatarButton, avatarFrameButton, avatarImage, avatarFrameImage,
       avatarLabelText, avatarFrameLabelText, headWrapContent, frameWrapContent, avatarComponent, unlockDescribe,
       unlockSlider, unlockProgress, backButton, confirmButton, confirmImage, confirmText)

void UserInfor_AvatarInfor::Created()
{
    avatarComponent->node->SetScale(1.8f);
    avatarButton->click.Add(this, [this] { RefreshRightUI(true); });
    avatarFrameButton->click.Add(this, [this] { RefreshRightUI(false); });
    backButton->click.Add(this, [this] { Event_OnBackButtonClick.Raise(); });
    confirmButton->click.Add(this, &UserInfor_AvatarInfor::OnConfirmButtonClick);

    for (ListView* list : {headWrapContent, frameWrapContent}) {
        list->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
            row->Get<AvatarChoice>()->Event_OnClick.Add(this, [this](const Choice& choice) { Choose(choice); });
        });
    }
    headWrapContent->Rows<AvatarItem>([this](AvatarItem& row, int32_t index) {
        Choice one = UserInforModel::HeadList()[size_t(index)];
        row.SetData(one, one == selectedAvatar);
    });
    frameWrapContent->Rows<AvatarFrameItem>([this](AvatarFrameItem& row, int32_t index) {
        const Choice& one = UserInforModel::FrameList()[size_t(index)];
        row.SetData(one, one == selectedFrame);
    });
    UserInforModel::Event_RefreshAvatarList().Add(this, [this] {
        if (!headWrapContent->node->IsActiveInTree()) return;
        RefreshPreview(*selectedAvatar);
        RefreshRightUI(true);
    });
}

void UserInfor_AvatarInfor::ShowUI()
{
    PlayUIAnimation(node, UIAnimationEnum::Appear).SetMaskEnable(false);
    selectedAvatar = UserInforModel::GetOneAvatarData(PlayerData::AvatarID());
    selectedFrame = UserInforModel::GetOneFrameData(PlayerData::AvatarBoxID());
    RefreshRightUI(true);
    if (selectedAvatar) RefreshPreview(*selectedAvatar);
}

// Shows the list of avatars or that of frames. The open tab lies over the edge of the panel, the other one behind it.
void UserInfor_AvatarInfor::RefreshRightUI(bool isShowAvatar)
{
    auto show = [](bool open, Button& tab, Image& image, Label& label, ListView& list, size_t count) {
        open ? tab.node->SetLast() : tab.node->SetFirst();
        image.sprite = Sprites::Get(open ? "tab_button_active" : "tab_button_inactive");
        label.style = open ? "tab" : "tab_off";
        label.SetColor(engine::TextStyle::Named(label.style).color);
        list.node->SetActive(open);
        if (open) list.RefreshWrapContent(int32_t(count), true);
    };
    show(isShowAvatar, *avatarButton, *avatarImage, *avatarLabelText, *headWrapContent,
         UserInforModel::HeadList().size());
    show(!isShowAvatar, *avatarFrameButton, *avatarFrameImage, *avatarFrameLabelText, *frameWrapContent,
         UserInforModel::FrameList().size());
}

void UserInfor_AvatarInfor::RefreshPreview(const AvatarData& data)
{
    // The chosen avatar is shown in the frame that the player wears, and the chosen frame around the avatar he wears.
    avatarComponent->ShowAvatar(data.isAvatar ? data.id : PlayerData::AvatarID(),
                                data.isAvatar ? PlayerData::AvatarBoxID() : data.id, PlayerData::AvatarUrl());
    unlockDescribe->node->SetActive(data.unlockType != UserInforModel::Unlock_Default &&
                                    data.unlockType != UserInforModel::Unlock_ThirdParty);
    bool isAboutObject = data.unlockType == UserInforModel::Unlock_Handbook;
    const std::string& describe = L10NMgr::GetText(data.describeID);
    unlockDescribe->SetText(isAboutObject ? Format(describe, CommonObjectMessage(data.targetID).Name())
                                          : Format(describe, data.targetID));
    unlockSlider->node->SetActive(!data.isUnlocked);
    if (!data.isUnlocked) {
        unlockSlider->SetValue(float(data.currentCount) / float(std::max(data.needCount, 1)));
        unlockProgress->SetText(Format("{0}/{1}", data.currentCount, data.needCount));
    }
    UIUtil::ShowAvailable(confirmImage, confirmText, selectedAvatar->isUnlocked && selectedFrame->isUnlocked);
}

void UserInfor_AvatarInfor::Choose(const Choice& choice)
{
    if (choice->isAvatar) {
        Debug::LogFormat("当前登陆类型:{0}", UserAccount().type);
        Debug::LogFormat("当前头像URL：{0}", PlayerData::AvatarUrl());
    }
    // The address of the outside account's picture is not known yet: asks the platform for it.
    if (choice->unlockType == UserInforModel::Unlock_ThirdParty && PlayerData::AvatarUrl().empty()) {
        Debug::Log("更新第三方头像");
        return ZendraGameCallNative::ThirdpartyAuthorize(ThirdPartyAuthorizationPurpose::UpdateURL,
                                                         ZendraGameCallNative::GetChannelID());
    }
    (choice->isAvatar ? selectedAvatar : selectedFrame) = choice;
    RefreshPreview(*choice);
    RefreshRightUI(choice->isAvatar);
}

void UserInfor_AvatarInfor::OnConfirmButtonClick()
{
    constexpr int32_t portraitIsLocked = 27600015, frameIsLocked = 27600016, isDone = 27600017;
    if (!selectedAvatar->isUnlocked) return AnimMgr::PlayThirdLevelTip(portraitIsLocked);
    if (!selectedFrame->isUnlocked) return AnimMgr::PlayThirdLevelTip(frameIsLocked);
    UserInforModel::Wear(selectedAvatar->id, selectedFrame->id);
    RefreshRightUI(headWrapContent->node->IsActive());
    AnimMgr::PlayThirdLevelTip(isDone);
}
