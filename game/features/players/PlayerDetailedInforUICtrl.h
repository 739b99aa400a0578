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
    void Bind(Binder& binder) override;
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

    Node* background = nullptr;
    AvatarComponent* avatarComponent = nullptr;
    Image *vipImage = nullptr, *leagueIcon = nullptr;
    Label *nameText = nullptr, *leagueName = nullptr;
    Button *defendButton = nullptr, *plunderButton = nullptr;  // the tabs
    Label *defendText = nullptr, *plunderText = nullptr;
    Label *combatPower = nullptr, *combatPowerAddition = nullptr;
    Label* contentSizeText = nullptr;  // power and bonus in one line; hidden in the present template
    Button *helpButton = nullptr, *confirmButton = nullptr, *plunderBattleButton = nullptr, *closeButton = nullptr;
    Label* plunderBattleText = nullptr;
    std::vector<MonsterInfo*> monsterInfoList;

    std::shared_ptr<const GameProto::Get_more_info_response> data;
    std::optional<Challenge> challenge;
};
