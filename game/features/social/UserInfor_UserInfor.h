#pragma once
#include "engine/Names.h"

class AvatarComponent;
class MonsterInfo;

// The first page of the profile: who the player is, how far they have come and who fights for them. From here they
// rename themselves and reach the settings.
class UserInfor_UserInfor : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void ShowUI();

    Event<> Event_OnAvatarButtonClick;  // the player would like another face

    Button* closeButton = nullptr;

private:
    void RefreshUserInfo();
    void RefreshBattleInfo(bool isShowDefend);

    AvatarComponent* avatarComponent = nullptr;
    Button* changeAvatarButton = nullptr;
    Label *userName = nullptr, *userID = nullptr;
    Button* changeNameButton = nullptr;
    Label* levelText = nullptr;
    VeliskSlider* expSlider = nullptr;
    Label* expText = nullptr;
    Image* leagueIcon = nullptr;
    Label* leagueName = nullptr;
    Label* trophyCount = nullptr;
    Button *settingButton = nullptr, *faqButton = nullptr, *helpButton = nullptr;
    Button *plunderButton = nullptr, *defensiveButton = nullptr;
    Label *plunderLabel = nullptr, *defensiveLabel = nullptr;
    Label *totalPower = nullptr, *combatPowerAddition = nullptr;
    std::vector<MonsterInfo*> monsterItemList;
    Node* nobodyText = nullptr;
};
