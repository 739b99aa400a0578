#include "engine/ui/RichText.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/handbook/MonsterHandbookUICtrl.h"
#include "game/features/profile/AvatarFrameItem.h"
#include "game/features/profile/AvatarItem.h"
#include "game/features/profile/UserInforModel.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/squads/MonsterInfo.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/presentation/AnimMgr.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/AccountData.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIBase.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

// The first page of the profile: the player's name, level, alliance and trophies, and the dragons of both teams.
// Buttons lead to a new name, the avatars, the settings and common questions.
class UserInfor_UserInfor : public Component {
public:
    void Created() override;

    void ShowUI();

    Event<> Event_OnAvatarButtonClick;  // the player wants to choose another avatar

private:
    void RefreshUserInfo();
    void RefreshBattleInfo(bool isShowDefend);

    AvatarComponent* FIELD(avatarComponent);
    Button* FIELD(changeAvatarButton);
    Label* FIELD(userName);
    Button* FIELD(changeNameButton);
    Label* FIELD(levelText);
    VeliskSlider* FIELD(expSlider);
    Label* FIELD(expText);
    Image* FIELD(leagueIcon);
    Label* FIELD(leagueName);
    Label* FIELD(trophyCount);
    Button *FIELD(settingButton), *FIELD(faqButton), *FIELD(helpButton);
    Button *FIELD(plunderButton), *FIELD(defensiveButton);
    Label *FIELD(plunderLabel), *FIELD(defensiveLabel);
    Label *FIELD(totalPower), *FIELD(combatPowerAddition);
    std::vector<MonsterInfo*> FIELD(monsterItemList);
};
COMPONENT(UserInfor_UserInfor)

void UserInfor_UserInfor::Created()
{
    avatarComponent->node->SetScale(1.8f);
    PlayerData::Event_UserNameChange().Add(
        this, [this](const std::string& name) { userName->SetText(engine::RichText::Escape(name)); });
    auto changeAvatar = [this] { Event_OnAvatarButtonClick.Raise(); };
    avatarComponent->Event_OnAvatarButtonClick.Add(this, changeAvatar);
    changeAvatarButton->click.Add(this, changeAvatar);
    changeNameButton->click.Add(this, [] {
        bool isFree = PlayerModel::NewNamePrice() == 0;
        UIMgr::ShowUI(isFree ? UIDef::ModifyNameIntroduceUI : UIDef::ModifyNameUI);
    });
    settingButton->click.Add(this, [] { UIMgr::ShowUI(UIDef::SettingUI); });
    faqButton->click.Add(this, [] { UIMgr::ShowUI(UIDef::FAQUI); });
    helpButton->click.Add(this, [] { DescribeUI::Open(Words::Help, Words::WhatNumbersMean); });
    plunderButton->click.Add(this, [this] { RefreshBattleInfo(false); });
    defensiveButton->click.Add(this, [this] { RefreshBattleInfo(true); });
    for (MonsterInfo* card : monsterItemList) {
        card->Event_OnSelfMonsterClick.Add(
            this, [](const PlunderLineUpData& dragon) { MonsterHandbookUICtrl::Open(dragon.monsterOnlyId); });
    }
}

void UserInfor_UserInfor::ShowUI()
{
    RefreshUserInfo();
    RefreshBattleInfo(false);
}

void UserInfor_UserInfor::RefreshBattleInfo(bool isShowDefend)
{
    UIUtil::ShowTab(plunderButton, plunderLabel, !isShowDefend);
    UIUtil::ShowTab(defensiveButton, defensiveLabel, isShowDefend);
    const LineUp& lineUp = isShowDefend ? PlunderUIModel::DefensiveLineUpList() : PlunderUIModel::BattleLineUpList();
    for (size_t i = 0; i < monsterItemList.size(); i++) monsterItemList[i]->RefreshOtherUI(lineUp.at(i));
    LineUpPower::Show(lineUp, totalPower, combatPowerAddition);
}

void UserInfor_UserInfor::RefreshUserInfo()
{
    avatarComponent->ShowAvatar(PlayerData::AvatarAndAvatarBox(), PlayerData::AvatarUrl());
    userName->SetText(engine::RichText::Escape(PlayerData::UserName()));
    levelText->SetText(Format("Lv.{0}", PlayerData::Level()));

    int32_t exp = PlayerData::CurrentExp(), needed = PlayerModel::NeededExp();
    expSlider->SetValueWithOutAnimation(needed ? float(exp) / float(needed) : 1);
    expText->SetText(
        needed ? Format("{0}/{1}", SharedTexts::IntToString(float(exp)), SharedTexts::IntToString(float(needed)))
               : L10NMgr::GetText(Words::LevelMax));

    const LeagueBaseData* league = LeagueModel::BaseData();
    leagueIcon->sprite = SharedLooks::GetLeagueIcon(league ? league->icon : -1);
    leagueName->SetText(league ? engine::RichText::Escape(league->leagueName) : "----");
    trophyCount->SetText(engine::ToText(PlayerData::TrophyCount()));
}

// The second page of the profile: lists of all avatars and frames, a preview of the chosen one, and what unlocks
// the locked ones.
class UserInfor_AvatarInfor : public Component {
public:
    void Created() override;

    void ShowUI();  // begins with the avatar and the frame that the player wears

    Event<> Event_OnBackButtonClick;

private:
    using Choice = std::shared_ptr<AvatarData>;

    void RefreshRightUI(bool isShowAvatar);
    void RefreshPreview(const AvatarData& data);
    void Choose(const Choice& choice);
    void OnConfirmButtonClick();

    Button *FIELD(avatarButton), *FIELD(avatarFrameButton);  // the tabs
    Image *FIELD(avatarImage), *FIELD(avatarFrameImage);
    Label *FIELD(avatarLabelText), *FIELD(avatarFrameLabelText);
    ListView *FIELD(headWrapContent), *FIELD(frameWrapContent);
    AvatarComponent* FIELD(avatarComponent);
    Label* FIELD(unlockDescribe);
    VeliskSlider* FIELD(unlockSlider);
    Label* FIELD(unlockProgress);
    Button *FIELD(backButton), *FIELD(confirmButton);
    Image* FIELD(confirmImage);
    Label* FIELD(confirmText);

    Choice selectedAvatar, selectedFrame;
};
COMPONENT(UserInfor_AvatarInfor)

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
    isAboutObject ? unlockDescribe->SetText(data.describeID, CommonObjectMessage(data.targetID).Name())
                  : unlockDescribe->SetText(data.describeID, data.targetID);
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

// The player's profile, opened by the avatar on the main screen: a page about the player, and one to choose an avatar
// and a frame.
class UserInforUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

private:
    void ShowUI(bool isShowUser);

    UserInfor_UserInfor* FIELD(userInfor);
    UserInfor_AvatarInfor* FIELD(avatarInfor);
};
COMPONENT(UserInforUICtrl)

void UserInforUICtrl::OnCreate()
{
    userInfor->Event_OnAvatarButtonClick.Add(this, [this] { ShowUI(false); });
    avatarInfor->Event_OnBackButtonClick.Add(this, [this] { ShowUI(true); });
}

void UserInforUICtrl::OnShow()
{
    UIBase::OnShow();
    ShowUI(true);
}

void UserInforUICtrl::ShowUI(bool isShowUser)
{
    userInfor->node->SetActive(isShowUser);
    avatarInfor->node->SetActive(!isShowUser);
    isShowUser ? userInfor->ShowUI() : avatarInfor->ShowUI();
}
