#pragma once
#include "engine/Names.h"

class AvatarComponent;
class MonsterInfo;

// The first page of the profile: the player's name, level, alliance and trophies, and the dragons of both teams.
// Buttons lead to a new name, the avatars, the settings and common questions.
class UserInfor_UserInfor : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void ShowUI();

    Event<> Event_OnAvatarButtonClick;  // the player wants to choose another avatar

private:
    void RefreshUserInfo();
    void RefreshBattleInfo(bool isShowDefend);

    AvatarComponent* avatarComponent = nullptr;
    Button* changeAvatarButton = nullptr;
    Label* userName = nullptr;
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
};
