#include "game/features/squads/LineUpPage.h"

#include "game/core/GlobalVariable.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/squads/LineUpCandidates.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/squads/PlunderLineItem.h"
#include "game/features/squads/PlunderllineUpItem.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/SoundMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(LineUpPage, Component, closeButton, conserveButton, attributeButton, fiveLineUpButton, powerMountText,
       powerAdditionMountText, helpButton, monsterList, filterButton, filterButtonText, filterButtonTipImage,
       tagContentGroup, besideTags, tagAllButton, tagNormalButton, tagHarvesterButton, tagBuilderButton,
       tagAttackerButton, tagDefenderButton)

struct LineUpPage::Tag {
    Button* button;
    MonsterType type;
    int32_t text;
};

std::vector<LineUpPage::Tag> LineUpPage::Tags() const
{
    return {{tagAllButton, MonsterType::None, 29900004},
            {tagNormalButton, MonsterType::Normal, 29900005},
            {tagHarvesterButton, MonsterType::Harvester, 29900008},
            {tagBuilderButton, MonsterType::Builder, 29900009},
            {tagAttackerButton, MonsterType::Attacker, 29900006},
            {tagDefenderButton, MonsterType::Defender, 29900007}};
}

void LineUpPage::Created()
{
    filterButton->click.Add(this, [this] { FoldTags(!tagContentGroup->blocksTouches); });
    besideTags->click.Add(this, [this] { FoldTags(false); });
    for (const Tag& tag : Tags()) {
        tag.button->click.Add(this, [this, type = tag.type] {
            SoundMgr::PlayClickButton();
            Choose(type);
        });
    }
    helpButton->click.Add(this, [] {
        auto* help = UIMgr::ShowUI<DescribeUI>(UIDef::DescribeUI);
        if (help) help->RefreshUI(L10NMgr::GetText(29900014), L10NMgr::GetText(29900015));
    });
    attributeButton->click.Add(this, [] { UIMgr::ShowUI(UIDef::PlunderAttributeInterUI); });
    for (PlunderLineItem* place : fiveLineUpButton) {
        place->Event_CancelLineUp.Add(this, [this](const LineUpDragon& dragon) {
            Leave(dragon);
            Choose(Candidates().ShownType());
            ShowMembers();
        });
    }
    Renewed().Add(this, [this] {
        if (!node->IsActiveInTree()) return;
        Choose(Candidates().ShownType());
        ShowMembers();
    });
    monsterList->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<PlunderllineUpItem>()->Event_ClickItem.Add(this, [this](const LineUpDragon& dragon) {
            constexpr int32_t fullText = 29900012, hatchFirstText = 29300049;
            if (!dragon) {  // an empty cell, of which there are always some
                if (!Candidates().Shown()[0]) AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(hatchFirstText));
                return;
            }
            if (!Join(dragon)) return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(fullText));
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
    FoldTags(false);
    Choose(MonsterType::None);
    ShowMembers();
    monsterList->MoveToTargetPosition(0);
}

void LineUpPage::ShowMembers()
{
    const LineUp& lineUp = Members();
    for (size_t i = 0; i < fiveLineUpButton.size() && i < lineUp.size(); i++) fiveLineUpButton[i]->SetData(lineUp[i]);
    int32_t power = LineUpPower::GetOwnerLineupCombat(lineUp);
    powerMountText->SetText(GlobalVariable::IntToString(float(power)));
    powerAdditionMountText->SetText(Format("+{0:0.##}%", HandbookModel::HandbookBonus() * 100));
    powerAdditionMountText->node->SetActive(power != 0);
    MembersShown();
}

void LineUpPage::ShowList() { monsterList->RefreshWrapContent(int32_t(Candidates().Shown().size()), true); }

void LineUpPage::Choose(MonsterType type)
{
    Filter(type);
    for (const Tag& tag : Tags()) {
        bool isChosen = tag.type == type;
        tag.button->node->Find("ButtonAnimation")->Get<Image>()->sprite =
            UISpriteAtlasMgr::LoadSprite(isChosen ? "mail_item_selected" : "row_bg");
        if (isChosen) filterButtonText->SetText(L10NMgr::GetText(tag.text));
    }
    ShowList();
}

void LineUpPage::FoldTags(bool open)
{
    Node* tags = tagContentGroup->node;
    tagContentGroup->blocksTouches = tagContentGroup->interactable = open;
    filterButtonTipImage->node->SetScale({1, open ? -1.f : 1.f, 1});
    Tweens::Kill(tagContentGroup);
    Tweens::Kill(tags);
    Tweens::To(tagContentGroup, Alpha, open ? 1.f : 0.f, 0.15f);
    if (open) Tweens::To(tags, Scale, 1, 0.15f).From({1, 0, 1}).Ease(Ease::OutBack);
}
