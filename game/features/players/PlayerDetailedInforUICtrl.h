#pragma once
#include <optional>

#include "game/ui/UIBase.h"

class AvatarComponent;
class MonsterInfo;
namespace GameProto {
class Get_more_info_response;
class Monster_data;
}  // namespace GameProto

// Another player's card: who they are, their alliance, and the dragons with which they defend themselves and raid.
class PlayerDetailedInforUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    bool GoBack() override { return HideWith(background), true; }  // most cards have no cross

    // A fight to which the card can challenge the player. The card opens only if the fight can begin.
    struct Challenge {
        int32_t price;  // in gems
        bool (*canBegin)();
        void (*begin)(int32_t userId);
    };
    // Requests a player's data, and opens the card when the answer comes, unless another card was requested or the top
    // panel has changed meanwhile. Returns false while the same player's data is being requested.
    static bool AskFor(int32_t userId, std::optional<Challenge> challenge = {});

private:
    void ShowUI(const GameProto::Get_more_info_response& reply);
    void ShowMonster(bool isShowDefend);
    // Shows the button that closes the card, or the one that challenges the player.
    void RefreshButtonShow(bool confirm, bool plunderBattle);
    void OnPlunderBattleButtonClick();
    void Response_OnMonsterClick(const GameProto::Monster_data& monster);

    Node* FIELD(background);
    AvatarComponent* FIELD(avatarComponent);
    Image *FIELD(vipImage), *FIELD(leagueIcon);
    Label *FIELD(nameText), *FIELD(leagueName);
    Button *FIELD(defendButton), *FIELD(plunderButton);  // the tabs
    Label *FIELD(defendText), *FIELD(plunderText);
    Label *FIELD(combatPower), *FIELD(combatPowerAddition);
    Label* FIELD(contentSizeText);  // power and bonus in one line; hidden in the present template
    Button *FIELD(helpButton), *FIELD(confirmButton), *FIELD(plunderBattleButton), *FIELD(closeButton);
    Label* FIELD(plunderBattleText);
    std::vector<MonsterInfo*> FIELD(monsterInfoList);

    std::shared_ptr<const GameProto::Get_more_info_response> data;
    std::optional<Challenge> challenge;
};
