#include "game/features/raids/PlunderllineUpUICtrl.h"

#include "game/analytics/AnalyticsModel.h"
#include "game/core/GlobalVariable.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/raids/PlunderllineUpItem.h"
#include "game/features/raids/PlunderUIModel.h"
#include "game/features/squads/LineUpPower.h"
#include "game/features/squads/PlunderLineItem.h"
#include "game/features/tutorial/TutorialMgr.h"
#include "game/map/MapMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/SoundMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/dialogs/DescribeUI.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(PlunderllineUpUICtrl, Component, lineUpTitleText, fiveLineUpButton, powerMountText, powerAdditionMountText,
       attributeButton, helpButton, closeButton, conserveButton, monsterList, filterButton, filterButtonText,
       filterButtonTipImage, tagContentGroup, tagAllButton, tagNormalButton, tagHarvesterButton, tagBuilderButton,
       tagAttackerButton, tagDefenderButton)

namespace {

constexpr int32_t attackTitle = 29300004, defenceTitle = 29300005, fullText = 29900012;

bool IsAttack() { return PlunderUIModel::UiState() == PlunderUIEnum::PlunderBattleUI; }

}  // namespace

struct PlunderllineUpUICtrl::Tag {
    Button* button;
    MonsterType type;
    int32_t text;
};

std::vector<PlunderllineUpUICtrl::Tag> PlunderllineUpUICtrl::Tags() const
{
    return {{tagAllButton, MonsterType::None, 29900004},
            {tagNormalButton, MonsterType::Normal, 29900005},
            {tagHarvesterButton, MonsterType::Harvester, 29900008},
            {tagBuilderButton, MonsterType::Builder, 29900009},
            {tagAttackerButton, MonsterType::Attacker, 29900006},
            {tagDefenderButton, MonsterType::Defender, 29900007}};
}

void PlunderllineUpUICtrl::Created()
{
    closeButton->click.Add(this, &PlunderllineUpUICtrl::Close);
    conserveButton->click.Add(this, &PlunderllineUpUICtrl::Close);
    filterButton->click.Add(this, [this] { FoldTags(!tagContentGroup->blocksTouches); });
    for (const Tag& tag : Tags()) {
        tag.button->click.Add(this, [this, type = tag.type] {
            SoundMgr::PlayClickButton();
            Filter(type);
        });
    }
    helpButton->click.Add(this, [] {
        auto* help = UIMgr::ShowUI<DescribeUI>(UIDef::DescribeUI);
        if (help) help->RefreshUI(L10NMgr::GetText(29900014), L10NMgr::GetText(29900015));
    });
    attributeButton->click.Add(this, [] {
        AnalyticsModel::UserDefineEvent(IsAttack() ? SelfEvent::PLUNDER_LINEUP_RESTRAINT_ATTACK
                                                   : SelfEvent::PLUNDER_LINEUP_RESTRAINT_DEFENSE);
        UIMgr::ShowUI(UIDef::PlunderAttributeInterUI);
    });
    for (PlunderLineItem* place : fiveLineUpButton) {
        place->Event_CancelLineUp.Add(this, [this](const LineUpDragon& dragon) {
            PlunderUIModel::OnCancelLineUp(dragon);
            Filter(PlunderUIModel::ChoiceType());
            RefreshLineUpPanel();
        });
    }
    monsterList->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<PlunderllineUpItem>()->Event_ClickItem.Add(this, &PlunderllineUpUICtrl::Event_ClickItem);
    });
    monsterList->Rows<PlunderllineUpItem>([](PlunderllineUpItem& cell, int32_t index) {
        const LineUpDragon& dragon = PlunderUIModel::OperateMonsterList()[size_t(index)];
        cell.Show(dragon, dragon && PlunderUIModel::IsMember(*dragon));
    });
}

void PlunderllineUpUICtrl::Open()
{
    plunderMainUI->SetActive(false);
    lineUpTitleText->SetText(L10NMgr::GetText(IsAttack() ? attackTitle : defenceTitle));
    PlayUIAnimation(node, UIAnimationEnum::Appear);
    FoldTags(false);
    Filter(MonsterType::None);
    RefreshLineUpPanel();
    monsterList->MoveToTargetPosition(0);
}

void PlunderllineUpUICtrl::RefreshLineUpPanel()
{
    const LineUp& lineUp = PlunderUIModel::GetCurrentLineupData();
    for (size_t i = 0; i < fiveLineUpButton.size() && i < lineUp.size(); i++) fiveLineUpButton[i]->SetData(lineUp[i]);
    auto dragons = int32_t(MapMgr::AllBaseCampMonsterDic().Size());
    if (IsAttack()) TutorialMgr::SwitchPlunderLineUpTutorialIndex(CountOf(lineUp), dragons);
    int32_t power = LineUpPower::GetOwnerLineupCombat(lineUp);
    powerMountText->SetText(GlobalVariable::IntToString(float(power)));
    powerAdditionMountText->SetText(Format("+{0:0.##}%", HandbookModel::HandbookBonus() * 100));
    powerAdditionMountText->node->SetActive(power != 0);
}

void PlunderllineUpUICtrl::RefreshList()
{
    monsterList->RefreshWrapContent(int32_t(PlunderUIModel::OperateMonsterList().size()), true);
}

void PlunderllineUpUICtrl::Filter(MonsterType type)
{
    PlunderUIModel::ShowMonsterTypeData(type);
    for (const Tag& tag : Tags()) {
        bool isChosen = tag.type == type;
        tag.button->node->Find("ButtonAnimation")->Get<Image>()->sprite =
            UISpriteAtlasMgr::LoadSprite(isChosen ? "mail_item_selected" : "row_bg");
        if (isChosen) filterButtonText->SetText(L10NMgr::GetText(tag.text));
    }
    RefreshList();
}

void PlunderllineUpUICtrl::FoldTags(bool open)
{
    Node* tags = tagContentGroup->node;
    tagContentGroup->blocksTouches = tagContentGroup->interactable = open;
    filterButtonTipImage->node->SetScale({1, open ? -1.f : 1.f, 1});
    Tweens::Kill(tagContentGroup);
    Tweens::Kill(tags);
    Tweens::To(tagContentGroup, Alpha, open ? 1.f : 0.f, 0.15f);
    if (open) Tweens::To(tags, Scale, 1, 0.15f).From({1, 0, 1}).Ease(Ease::OutBack);
}

void PlunderllineUpUICtrl::Event_ClickItem(const LineUpDragon& dragon)
{
    if (!PlunderUIModel::Join(dragon)) return AnimMgr::PlayThirdLevelTip(L10NMgr::GetText(fullText));
    RefreshLineUpPanel();
    RefreshList();
}

void PlunderllineUpUICtrl::Close()
{
    FoldTags(false);
    PlayUIAnimation(node, UIAnimationEnum::Hide);
    plunderMainUI->SetActive(true);
    PlunderUIModel::RefreshLineUpList();
    PlunderUIModel::SetUiState(PlunderUIEnum::PlunderMainUI);
}
