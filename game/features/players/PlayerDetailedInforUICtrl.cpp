#include "game/features/players/PlayerDetailedInforUICtrl.h"

#include <network.pb.h>

#include "engine/ui/RichText.h"
#include "game/core/SharedTexts.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/players/OtherPlayersModel.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/squads/MonsterInfo.h"
#include "game/map/widgets/MapObjectMsgUI.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

COMPONENT(PlayerDetailedInforUICtrl)

static constexpr std::string_view Default_League_Name = "----";

bool PlayerDetailedInforUICtrl::AskFor(int32_t userId, std::optional<Challenge> challenge)
{
    auto answered = [challenge, asker = UIMgr::CurrentUI()](const OtherPlayersModel::Card* player) {
        const bool isAwaited = UIMgr::CurrentUI() == asker;  // the player may have gone on meanwhile
        if (challenge && !challenge->canBegin()) return;
        if (UIMgr::IsOpen(UIDef::PlayerMsgUI)) UIMgr::HideUI(UIDef::PlayerMsgUI);  // the card replaces the bubble
        auto* card =
            player && isAwaited ? UIMgr::ShowUI<PlayerDetailedInforUICtrl>(UIDef::PlayerDetailedInforUI) : nullptr;
        if (!card) return;
        card->ShowUI(*player);
        card->challenge = challenge;
        card->RefreshButtonShow(!challenge, challenge.has_value());
    };
    return OtherPlayersModel::RequestCard(userId, answered);
}

void PlayerDetailedInforUICtrl::OnCreate()
{
    defendButton->click.Add(this, [this] { ShowMonster(true); });
    plunderButton->click.Add(this, [this] { ShowMonster(false); });
    confirmButton->click.Add(this, [this] { HideWith(background); });
    closeButton->click.Add(this, [this] { HideWith(background); });
    plunderBattleButton->click.Add(this, &PlayerDetailedInforUICtrl::OnPlunderBattleButtonClick);
    helpButton->click.Add(this, [] { DescribeUI::Open(Words::Help, Words::WhatNumbersMean); });
    for (MonsterInfo* slot : monsterInfoList) {
        slot->Event_OnOtherMonsterClick.Add(this, &PlayerDetailedInforUICtrl::Response_OnMonsterClick);
    }
}

void PlayerDetailedInforUICtrl::OnShow()
{
    UIBase::OnShow();
    PlayUIAnimation(background, UIAnimationEnum::Appear).SetMaskClickCallBack([this] { HideWith(background); });
}

void PlayerDetailedInforUICtrl::ShowUI(const GameProto::Get_more_info_response& reply)
{
    data = std::make_shared<const GameProto::Get_more_info_response>(reply);
    const GameProto::Player_data& player = reply.player();
    avatarComponent->ShowAvatar(int32_t(player.icon()), player.url_icon(), int32_t(reply.essential().level()));
    vipImage->sprite = SharedLooks::GetVipSprite(int32_t(player.vip_level()));
    nameText->SetText(engine::RichText::Escape(player.name()));
    const GameProto::Alliance_base_data& alliance = reply.alliance_base();
    leagueIcon->sprite = SharedLooks::GetLeagueIcon(reply.has_alliance_base() ? int32_t(alliance.alliance_icon()) : -1);
    leagueName->SetText(reply.has_alliance_base() ? engine::RichText::Escape(alliance.alliance_name())
                                                  : std::string(Default_League_Name));
    ShowMonster(true);
}

void PlayerDetailedInforUICtrl::ShowMonster(bool isShowDefend)
{
    UIUtil::ShowTab(defendButton, defendText, isShowDefend);
    UIUtil::ShowTab(plunderButton, plunderText, !isShowDefend);
    const GameProto::Plunder_army_data& army = data->plunder_army_data();
    const auto& team = isShowDefend ? army.defense_army() : army.attack_army();
    for (int i = 0; i < int(monsterInfoList.size()); i++) {
        bool isThere = i < team.size() && team[i].identity().only_id() != 0;
        monsterInfoList[size_t(i)]->RefreshSlefUI(isThere ? &team[i] : nullptr);
    }

    int32_t power = LineUpPower::GetOtherLineupCombat(team, data->black_tech());
    std::string bonus = SharedTexts::Percent(HandbookModel::RoundedBonus(float(army.handbook_bonus()) / 100000));
    std::string words = SharedTexts::IntToString(float(power));
    contentSizeText->SetText(Format("{0} <size=18>+{1}</size>", words, bonus));
    combatPower->SetText(words);
    combatPowerAddition->SetText("+" + bonus);
    combatPowerAddition->node->SetActive(power != 0);
}

void PlayerDetailedInforUICtrl::RefreshButtonShow(bool confirm, bool plunderBattle)
{
    confirmButton->node->SetActive(confirm);
    plunderBattleButton->node->SetActive(plunderBattle);
    closeButton->node->SetActive(plunderBattle);
    if (!plunderBattle) return;
    constexpr int32_t fight = 29300007;
    bool isEnough = ComUtil::JugeDirectModificationEnough(DirectModificationDataID::Gem, challenge->price);
    plunderBattleText->SetText(Format("{0}{1}<color={2}>{3}</color>", L10NMgr::GetText(fight), ComUtil::Expression_Gem,
                                      isEnough ? "#F2F3E4FF" : "#ED4685FF", challenge->price));
}

void PlayerDetailedInforUICtrl::OnPlunderBattleButtonClick()
{
    bool isEnough = ComUtil::JugeDirectModificationEnough(DirectModificationDataID::Gem, challenge->price);
    Hide();
    if (!isEnough) {
        CurrencyNotEnoughUI::Open(DirectModificationDataID::Gem);
        return;
    }
    challenge->begin(int32_t(data->dst_user_id()));
}

void PlayerDetailedInforUICtrl::Response_OnMonsterClick(const GameProto::Monster_data& monster)
{
    MapObjectMsgUI::Open(int32_t(monster.identity().monster_id()), monster.name());
}
