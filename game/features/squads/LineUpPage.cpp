#include "game/features/squads/LineUpPage.h"

#include "game/features/squads/LineUpCandidates.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/squads/PlunderLineItem.h"
#include "game/features/squads/PlunderllineUpItem.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/Words.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/FoldOutMenu.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

FIELDS(LineUpPage, Component, closeButton, conserveButton, attributeButton, fiveLineUpButton, powerMountText,
       powerAdditionMountText, helpButton, monsterList, filterButton, tagContentGroup)

using enum MonsterType;

constexpr MonsterType types[] = {None, Normal, Harvester, Builder, Attacker, Defender};  // in the order of the menu

void LineUpPage::Created()
{
    tagContentGroup->Begin(*filterButton, [this](size_t choice) {
        ShowType(types[choice]);
        monsterList->MoveTargetToCenter(0);
    });
    helpButton->click.Add(this, [] { DescribeUI::Open(Words::Help, Words::WhatNumbersMean); });
    attributeButton->click.Add(this, [] { UIMgr::ShowUI(UIDef::PlunderAttributeInterUI); });
    for (PlunderLineItem* place : fiveLineUpButton) {
        place->Event_CancelLineUp.Add(this, [this](const LineUpDragon& dragon) { Leave(dragon); });
    }
    Renewed().Add(this, [this] {
        if (!node->IsActiveInTree()) return;
        ShowType(Candidates().ShownType());
        ShowMembers();
    });
    monsterList->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<PlunderllineUpItem>()->Event_ClickItem.Add(this, [this](const LineUpDragon& dragon) {
            constexpr int32_t fullText = 29900012;
            if (!dragon) return;  // an empty cell
            if (!Join(dragon)) return AnimMgr::PlayThirdLevelTip(fullText);
            ShowMembers();
            ShowList();
        });
    });
    monsterList->Rows<PlunderllineUpItem>([this](PlunderllineUpItem& cell, int32_t index) {
        const LineUpDragon& dragon = Candidates().Shown()[size_t(index)];
        cell.Show(dragon, dragon && std::ranges::find(Members(), dragon) != Members().end());
    });
}

void LineUpPage::Begin()
{
    tagContentGroup->Close();
    ShowType(None);
    monsterList->MoveTargetToCenter(0);
    ShowMembers();
}

void LineUpPage::ShowMembers()
{
    const LineUp& lineUp = Members();
    for (size_t i = 0; i < fiveLineUpButton.size() && i < lineUp.size(); i++) fiveLineUpButton[i]->SetData(lineUp[i]);
    LineUpPower::Show(lineUp, powerMountText, powerAdditionMountText);
    MembersShown();
}

void LineUpPage::ShowList() { monsterList->RefreshWrapContent(int32_t(Candidates().Shown().size()), true); }

void LineUpPage::ShowType(MonsterType type)
{
    Filter(type);
    tagContentGroup->Show(size_t(std::ranges::find(types, type) - types));
    ShowList();
}
