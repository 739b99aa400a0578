#include "game/features/profile/UserInfor_UserInfor.h"

#include "engine/ui/RichText.h"
#include "game/core/PlayerData.h"
#include "game/core/SharedTexts.h"
#include "game/features/alliance/LeagueModel.h"
#include "game/features/handbook/MonsterHandbookUICtrl.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/squads/MonsterInfo.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/AvatarComponent.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UIUtil.h"

FIELDS(UserInfor_UserInfor, Component, avatarComponent, changeAvatarButton, userName, changeNameButton, levelText,
       expSlider, expText, leagueIcon, leagueName, trophyCount, settingButton, faqButton, helpButton, plunderButton,
       defensiveButton, plunderLabel, defensiveLabel, totalPower, combatPowerAddition, monsterItemList)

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
