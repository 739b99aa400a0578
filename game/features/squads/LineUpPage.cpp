#include "game/features/squads/LineUpPage.h"

#include "game/features/squads/LineUpCandidates.h"
#include "game/features/squads/LineUpPower.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/Words.h"
#include "game/ui/CommonItemFrame.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/FoldOutMenu.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

using enum MonsterType;

// A cell in the list of dragons on a line-up page. Dragons that stand in the line-up are darkened; a cell may be empty.
class PlunderllineUpItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;

    void Show(const LineUpDragon& dragon, bool isMember);
    Event<const LineUpDragon&> Event_ClickItem;

private:
    Button* FIELD(itemButton);
    Node* FIELD(itemTransform);
    CommonItemFrame* FIELD(gradeImage);
    Image* FIELD(iconImage);
    Label *FIELD(nameText), *FIELD(levelText);
    Image* FIELD(maskImage);
    LineUpDragon data;
    bool isMember = false;
};
COMPONENT(PlunderllineUpItem)

void PlunderllineUpItem::Created()
{
    itemButton->click.Add(this, [this] {
        // A copy, because the page redraws its list meanwhile, which may put another dragon into this cell.
        if (!isMember) Event_ClickItem.Raise(LineUpDragon(data));
    });
}

void PlunderllineUpItem::Show(const LineUpDragon& dragon, bool member)
{
    data = dragon;
    isMember = member;
    auto* cell = itemButton->node->Find("ButtonAnimation")->Get<Image>();
    cell->sprite = UISpriteAtlasMgr::LoadSprite(dragon ? "monster_bg_1" : "empty_item", AtlasDef::Invade);
    cell->SetColor(dragon ? Color() : Color::Hex(0xA27F55));
    itemTransform->SetActive(bool(dragon));
    if (!dragon) return;
    gradeImage->RefreshUI(dragon->objectdata->id, {.monsterAvatar = true, .playAnimation = true});
    nameText->SetText(engine::RichText::Escape(dragon->monsterName));
    levelText->SetText(std::to_string(dragon->objectdata->level));
    iconImage->sprite = SharedLooks::GetMonsterAvatar(dragon->objectdata->id);
    maskImage->node->SetActive(member);
}

// One of the five places of a line-up. A tap takes the dragon out of it.
class PlunderLineItem : public Component {
public:
    void Created() override;

    void SetData(const LineUpDragon& dragon);  // null for an empty place
    Event<const LineUpDragon&> Event_CancelLineUp;

private:
    Node* FIELD(plunderlLineItem);
    Button* FIELD(choiceButton);
    CommonItemFrame* FIELD(gradeImage);
    Image* FIELD(iconImage);
    Label *FIELD(nameText), *FIELD(levelText);
    LineUpDragon data;
};
COMPONENT(PlunderLineItem)

void PlunderLineItem::Created()
{
    choiceButton->click.Add(this, [this] {
        LineUpDragon leaving = data;
        SetData(nullptr);
        if (leaving) Event_CancelLineUp.Raise(leaving);
    });
}

void PlunderLineItem::SetData(const LineUpDragon& dragon)
{
    data = dragon;
    plunderlLineItem->SetActive(bool(dragon));
    if (!dragon) return;
    nameText->SetText(engine::RichText::Escape(dragon->monsterName));
    levelText->SetText(std::to_string(dragon->objectdata->level));
    iconImage->sprite = SharedLooks::GetMonsterAvatar(dragon->objectdata->id);
    gradeImage->RefreshUI(dragon->objectdata->id, {.monsterAvatar = true, .playAnimation = true});
}

COMPONENT(LineUpPage)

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
