#include "game/features/handbook/HandbookUICtrl.h"

#include "engine/core/Numbers.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/audio/SoundMgr.h"
#include "game/core/SharedTexts.h"
#include "game/features/handbook/Handbook_IdItem.h"
#include "game/features/handbook/HandbookData.h"
#include "game/features/handbook/HandbookItem.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/handbook/HandBookRewardModel.h"
#include "game/features/handbook/MonsterHandbookUICtrl.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/map/widgets/MapSceneMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIAnimation.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "game/ui/UISpriteAtlasMgr.h"

// A row that tells how much score a card of one rarity gives.
class ChainScoreItem : public engine::VeliskWrapContentItem {
public:
    void SetData(const ChainScoreData& data);

    Image* FIELD(rarityIcon);
    Label* FIELD(scoreText);
};
COMPONENT(ChainScoreItem)

void ChainScoreItem::SetData(const ChainScoreData& data)
{
    rarityIcon->sprite = SharedLooks::GetMapobjectQualityIcon(data.rarity);
    scoreText->SetText(Format("+{0}", data.score));
}

// A group of the handbook, such as all dragons.
class Handbook_GroupItem : public HandbookItem {
public:
    void SetData(std::shared_ptr<Handbook_GroupData> group);
    const std::shared_ptr<Handbook_GroupData>& Data() const { return data; }

    Image* FIELD(unlockBackground);
    Image *FIELD(fingueImage_1), *FIELD(fingueImage_2);  // decoration around the picture
    Label* FIELD(countText);
    Node* FIELD(lockedTag);

private:
    void RefreshUI();
    std::shared_ptr<Handbook_GroupData> data;
};
COMPONENT(Handbook_GroupItem)

void Handbook_GroupItem::SetData(std::shared_ptr<Handbook_GroupData> group)
{
    data = std::move(group);
    RefreshUI();
}

void Handbook_GroupItem::RefreshUI()
{
    int32_t id = data->TableData().id;
    itemImage->sprite = UISpriteAtlasMgr::LoadSprite(Format("handbook_kind_{0}", id));
    unlockBackground->sprite = UISpriteAtlasMgr::LoadSprite(Format("handbook_bg_{0}", id));
    fingueImage_1->sprite = UISpriteAtlasMgr::LoadSprite(Format("handbook_fingue_{0}1", id));
    fingueImage_2->sprite = UISpriteAtlasMgr::LoadSprite(Format("handbook_fingue_{0}2", id));
    nameText->SetText(data->TableData().name);
    countText->SetText(Format("{0}/{1}", data->UnlockedCount(), data->TotalCount()));
    lockedTag->SetActive(data->Status() == HandbookStatus::Locked);
    ShowFace(data->Status());
}

// A chain of things that merge into each other.
class Handbook_ObjectTypeItem : public HandbookItemWithShadows {
public:
    void SetData(std::shared_ptr<Handbook_ObjectTypeData> type);
    const std::shared_ptr<Handbook_ObjectTypeData>& Data() const { return data; }

    Image* FIELD(unlockBackground);
    Label* FIELD(countText);

private:
    void RefreshUI();
    std::shared_ptr<Handbook_ObjectTypeData> data;
};
COMPONENT(Handbook_ObjectTypeItem)

void Handbook_ObjectTypeItem::SetData(std::shared_ptr<Handbook_ObjectTypeData> type)
{
    data = std::move(type);
    RefreshUI();
}

void Handbook_ObjectTypeItem::RefreshUI()
{
    const ChainTypeData& row = data->TableData();
    unlockBackground->sprite = UISpriteAtlasMgr::LoadSprite(Format("handbook_bg_{0}", row.ilustrationID));
    // A dragon's chain begins with an egg, so the second thing of the chain is shown. Wonders follow the same rule.
    auto part = Handbook(row.ilustrationID);
    size_t face = (part == Handbook::Miracle || part == Handbook::Monster) && data->TotalCount() > 1 ? 1 : 0;
    if (data->TotalCount() > 0) ShowPicture(data->GoodsDataList()[face]->TableData().id);
    nameText->SetText(row.name);
    countText->SetText(Format("{0}/{1}", data->UnlockCount(), data->TotalCount()));
    ShowFace(data->Status());
}

COMPONENT(HandbookUICtrl)

namespace {

constexpr int32_t newCardsText = 23400025;
constexpr int32_t handbookTitle = 23400011;
constexpr int32_t legendary = 2;  // a value of MapObjectData::chainEffect

std::string TitleOf(const Handbook_GroupData& group) { return L10NMgr::GetText(group.TableData().name); }

std::string TitleOf(const Handbook_ObjectTypeData& type)
{
    const HandbookModel::Group* group = HandbookModel::GroupDataDic().Find(type.TableData().ilustrationID);
    return Format("{0}-{1}", group ? TitleOf(**group) : "", L10NMgr::GetText(type.TableData().name));
}

}  // namespace

template <class Item>
void HandbookUICtrl::Listen(ListView* list, void (HandbookUICtrl::*tap)(Item&))
{
    list->Event_OnCreateWrapContentItem.Add(this, [this, tap](Node* row) {
        auto* item = row->Get<Item>();
        item->Event_OnItemClick.Add(this, [this, item, tap] {
            if (!unlock.Running()) (this->*tap)(*item);
        });
    });
}

void HandbookUICtrl::OnCreate()
{
    MonsterHandbookUICtrl::Event_UIClose().Add(this, [this] {
        if (UIMgr::IsOpen(Name())) Hide();
    });
    backButton->click.Add(this, &HandbookUICtrl::OnBackButtonClick);
    skipButton->click.Add(this, &HandbookUICtrl::OnSkipButtonClick);
    handBookRewardButton->click.Add(this, &HandbookUICtrl::OnRewardButtonClick);
    chainScoreHelpButton->click.Add(this, [this] {
        chainScoreDialog->SetActive(true);
        PlayUIAnimation(chainScoreDialogBackGround, UIAnimationEnum::Appear).SetMaskEnable(false);
    });
    chainScoreDialogCloseButton->click.Add(this, [this] { chainScoreDialog->SetActive(false); });

    Listen(groupWrapContent, &HandbookUICtrl::Response_GroupItemClick);
    Listen(objectWrapContent, &HandbookUICtrl::Response_ObjectTypeItemClick);
    Listen(idWrapContent, &HandbookUICtrl::Response_IdItemClick);
    groupWrapContent->Rows<Handbook_GroupItem>(
        [](Handbook_GroupItem& item, int index) { item.SetData(HandbookModel::GroupDataList()[size_t(index)]); });
    objectWrapContent->Rows<Handbook_ObjectTypeItem>(
        [this](Handbook_ObjectTypeItem& item, int index) { item.SetData(objectTypeList[size_t(index)]); });
    idWrapContent->Rows<Handbook_IdItem>(
        [this](Handbook_IdItem& item, int index) { item.SetData(idDataList[size_t(index)]); });
    chainScoreWrapContent->Rows<ChainScoreItem>(
        [](ChainScoreItem& item, int index) { item.SetData(HandbookModel::ChainScoreDataList()[size_t(index)]); });

    HandbookModel::Event_CanClickCountChanged().Add(this, [this] {
        RefreshSkipButton();
        // Dragons may find new things while the panel is open.
        if (node->IsActive() && !unlock.Running()) RefreshShownList();
    });
    HandbookModel::Event_UnlockOneHandbook().Add(this, [this](const HandbookModel::Entry&) { RefreshScore(); });
    UIMgr::Event_UIHide().Add(this, [this](UIBase* panel) {
        if (panel->Name() == UIDef::HandBookRewardUI) RefreshScore();
    });
}

// ---- opening

void HandbookUICtrl::OnShow()
{
    UIBase::OnShow();
    EndUnlock();
    combatTween.Kill();
    combatAnimation->node->SetActive(false);
    chainScoreDialog->SetActive(false);
    chainScoreWrapContent->RefreshWrapContent(int32_t(HandbookModel::ChainScoreDataList().size()), true);
    RefreshSkipButton();
    RefreshScore();
    PlayHandbookRewardRecieveButtonAnimation();
    HandbookModel::Entry waiting = HandbookModel::GetFirstUnlockHandbook();
    if (!waiting) return ShowGroups();
    ShowEntries(HandbookModel::TypeOf(waiting->TableData()), waiting->TableData().id);
}

void HandbookUICtrl::Open(int32_t mapObjectId)
{
    auto* panel = UIMgr::ShowUI<HandbookUICtrl>(UIDef::HandbookUI);
    if (!panel) return;
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(mapObjectId);
    HandbookModel::ObjectType type = row ? HandbookModel::TypeOf(*row) : nullptr;
    panel->rewardTween.Kill(true);  // the button does not unfold when the panel opens at a given object
    type ? panel->ShowEntries(type, mapObjectId) : panel->ShowGroups();
}

void HandbookUICtrl::OnHide()
{
    UIBase::OnHide();
    EndUnlock();
    combatTween.Kill();
}

// ---- the three levels

void HandbookUICtrl::SetWrapContentShow(FormEnum form)
{
    currentForm = form;
    groupWrapContent->node->SetActive(form == FormEnum::GroupContent);
    objectWrapContent->node->SetActive(form == FormEnum::ObjectContent);
    idWrapContent->node->SetActive(form == FormEnum::IdContent);
    backButton->node->SetActive(form != FormEnum::GroupContent);
}

void HandbookUICtrl::RefreshShownList()
{
    switch (currentForm) {
        case FormEnum::GroupContent:
            return groupWrapContent->RefreshWrapContent(int32_t(HandbookModel::GroupDataList().size()), true);
        case FormEnum::ObjectContent:
            return objectWrapContent->RefreshWrapContent(int32_t(objectTypeList.size()), true);
        case FormEnum::IdContent:
            return idWrapContent->RefreshWrapContent(int32_t(idDataList.size()), true);
    }
}

void HandbookUICtrl::ShowGroups()
{
    SetWrapContentShow(FormEnum::GroupContent);
    titleText->SetText(handbookTitle);
    groupWrapContent->RefreshWrapContent(int32_t(HandbookModel::GroupDataList().size()), true);
}

void HandbookUICtrl::ShowTypes(const Handbook_GroupData& group)
{
    bool isAnother = objectTypeList != group.ObjectTypeDataList();
    objectTypeList = group.ObjectTypeDataList();
    SetWrapContentShow(FormEnum::ObjectContent);
    titleText->SetText(Format("{0}-{1}", L10NMgr::GetText(handbookTitle), TitleOf(group)));
    objectWrapContent->RefreshWrapContent(int32_t(objectTypeList.size()), true);
    if (isAnother) objectWrapContent->MoveToTargetPosition(0);  // the list showed the chains of another group before
}

void HandbookUICtrl::ShowEntries(const HandbookModel::ObjectType& type, int32_t centredId)
{
    idDataList = type->GoodsDataList();
    SetWrapContentShow(FormEnum::IdContent);
    titleText->SetText(TitleOf(*type));
    idWrapContent->RefreshWrapContent(int32_t(idDataList.size()), true);
    auto wanted = std::ranges::find(idDataList, centredId, [](auto& entry) { return entry->TableData().id; });
    bool isAmongThem = wanted != idDataList.end();
    idWrapContent->MoveTargetToCenter(isAmongThem ? int32_t(wanted - idDataList.begin()) : 0);
}

void HandbookUICtrl::OnBackButtonClick()
{
    unlock.Kill(true);
    const Handbook_IdData* shown = idDataList.empty() ? nullptr : idDataList.front().get();
    if (currentForm != FormEnum::IdContent || !shown) return ShowGroups();
    ShowTypes(*HandbookModel::GroupDataDic().At(shown->TableData().illustration));
}

void HandbookUICtrl::OnSkipButtonClick()
{
    unlock.Kill(true);
    HandbookModel::Entry waiting = HandbookModel::GetFirstUnlockHandbook();
    if (!waiting) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::CLICK_HAND_BOOK_SKIP_BUTTON);
    ShowEntries(HandbookModel::TypeOf(waiting->TableData()), waiting->TableData().id);
    // The card may have been in the middle before. It moves as if it were pressed, so that the button has an effect.
    for (auto* row : idWrapContent->ItemList()) {
        auto* card = static_cast<Handbook_IdItem*>(row);
        if (card->Data() != waiting) continue;
        Node* face = card->canClickContent;
        AnimMgr::PlayHandbookItemScaleDownAnim(face).OnComplete(face,
                                                                [face] { AnimMgr::PlayHandbookItemScaleUpAnim(face); });
    }
}

void HandbookUICtrl::OnRewardButtonClick()
{
    if (!HandBookRewardModel::HandBookRewardModelGetServerData()) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::Click_HandbookReward_Enter_Button);
    UIMgr::ShowUI(UIDef::HandBookRewardUI);
}

// ---- taps

void HandbookUICtrl::Response_GroupItemClick(Handbook_GroupItem& item)
{
    auto group = item.Data();
    if (group->Status() == HandbookStatus::UnlockButNoClick) {
        BeginUnlock();
        SoundMgr::PlayNormalCollection();
        unlock = item.PlayHandbookItemUnlockAnim().OnComplete(this, [this, group] {
            HandbookModel::ClickHandBook_Group(*group);
            EndUnlock();
        });
    } else if (group->Status() == HandbookStatus::Unlocked) {
        unlock = AnimMgr::PlayHandbookItemScaleUpAnim(item.unlockContent).OnComplete(this, [this, group] {
            ShowTypes(*group);
            // The list starts at the top here. The back button, in contrast, leaves it where it was.
            objectWrapContent->MoveToTargetPosition(0);
        });
    }
}

void HandbookUICtrl::Response_ObjectTypeItemClick(Handbook_ObjectTypeItem& item)
{
    auto type = item.Data();
    if (type->Status() == HandbookStatus::UnlockButNoClick) {
        BeginUnlock();
        SoundMgr::PlayNormalCollection();
        unlock = item.PlayHandbookItemUnlockAnim().OnComplete(this, [this, type] {
            HandbookModel::ClickHandBook_ObjectType(*type);
            EndUnlock();
        });
    } else if (type->Status() == HandbookStatus::Unlocked) {
        unlock = AnimMgr::PlayHandbookItemScaleUpAnim(item.unlockContent).OnComplete(this, [this, type] {
            ShowEntries(type);
        });
    }
}

void HandbookUICtrl::Response_IdItemClick(Handbook_IdItem& item)
{
    HandbookModel::Entry entry = item.Data();
    if (entry->Status() != HandbookStatus::UnlockButNoClick) return;
    BeginUnlock();
    if (entry->TableData().chainEffect == legendary) {
        SoundMgr::PlayLegendCollection();
        unlock = RevealLegend(item);
    } else {
        SoundMgr::PlayNormalCollection();
        unlock = item.PlayHandbookItemUnlockAnim();
    }
    float before = HandbookModel::RoundedBonus();
    HandbookModel::ClickHandBook_IdData(entry);
    float after = HandbookModel::RoundedBonus();
    unlock.OnComplete(this, [this, entry, before, after] {
        EndUnlock();
        bool isMonster = TableDataMgr::GetSingleMonsterAttributesData(entry->TableData().id);
        if (isMonster) PlayCombatPowerBoostAnimation(before, after);
    });
}

// A second card, still face down, takes the place of this one in front of everything else and is revealed.
Tween HandbookUICtrl::RevealLegend(Handbook_IdItem& item)
{
    Node* card = idUnlockAnimItem->node;
    idUnlockAnimItem->SetData(item.Data());
    idUnlockAnimItem->FlipToBack();
    idUnlockAnimItem->nextImage->SetActive(false);
    card->SetScale(1);
    card->SetWorldPosition(item.node->WorldPosition());
    card->SetActive(true);
    item.SetActive(false);
    unlockAnimBG->SetColor(unlockAnimBG->GetColor().WithAlpha(0));
    unlockAnimBG->node->SetActive(true);
    return idUnlockAnimItem->PlayHandbookIdItemUnlockAnim(backGround, illustration2OfIdUnlockAnimItemg, unlockAnimBG);
}

void HandbookUICtrl::BeginUnlock() { MapSceneMgr::ShowFullSceneMask(this); }

// Cleans up after an animation that opens a card, even if the panel closes in the middle of it.
void HandbookUICtrl::EndUnlock()
{
    unlock.Kill();
    MapSceneMgr::CloseFullSceneMask(this);
    unlockAnimBG->node->SetActive(false);
    illustration2OfIdUnlockAnimItemg->SetActive(false);
    idUnlockAnimItem->node->SetActive(false);
    for (auto* item : idWrapContent->ItemList()) static_cast<Handbook_IdItem*>(item)->SetActive(true);
    RefreshShownList();
}

// ---- score and strength

void HandbookUICtrl::RefreshScore()
{
    int32_t rewards = 0;
    mtyRedTip->SetActive(HandBookRewardModel::CheckHaveReward(rewards));
    handBookRewardCountText->SetText(engine::ToText(rewards));

    int32_t score = HandbookModel::GetChainScoreValue(), total = HandbookModel::TotalScore();
    double share = total > 0 ? engine::RoundEven(double(float(score) / float(total)), 4) : 0;
    chainScoreValueText->SetText(engine::ToText(score));
    progress->SetValueWithOutAnimation(float(share));
    percent->SetText(SharedTexts::Percent(share));
}

void HandbookUICtrl::RefreshSkipButton()
{
    int32_t count = HandbookModel::CanClickCount();
    skipButton->node->SetActive(count > 0);
    canClickCount->SetText(newCardsText, count);
}

// The button unfolds after the panel has appeared.
void HandbookUICtrl::PlayHandbookRewardRecieveButtonAnimation()
{
    Node* button = handBookRewardButton->node;
    auto* group = button->GetOrAdd<Group>();
    rewardTween.Kill();
    group->alpha = 0;
    button->SetScale({1, 0, 1});
    Sequence unfold;
    unfold.Append(Tweens::To(button, Scale.y, 1.1f, 0.15f)).Join(Tweens::To(group, Alpha, 1, 0.15f));
    unfold.Append(Tweens::To(button, Scale.y, 1, 0.05f));
    rewardTween = unfold.Delay(0.3f);
}

void HandbookUICtrl::PlayCombatPowerBoostAnimation(float before, float after)
{
    combatTween.Kill();
    PlaceBoost(after);  // the longer number, which must not cover the words
    combatBonus->SetText(SharedTexts::Percent(before));
    combatAnimation->alpha = 1;
    combatAnimation->node->SetActive(true);
    combatBonus->node->SetActive(false);
    iconRise->node->SetActive(false);
    for (Node* part : {combatAnimationBg, combatDes->node, iconRise->node}) part->SetScale({1, 0.5f, 1});
    iconRise->SetColor(Color::Hex(0xFFFFFF, 0.5f));

    Sequence boost;
    boost.Append(Tweens::To(combatAnimationBg, Scale.y, 1.2f, 0.2f));
    boost.Join(Tweens::To(combatDes->node, Scale.y, 1.2f, 0.2f));
    boost.Append(Tweens::To(combatDes->node, Scale.y, 1, 0.1f));
    boost.Call(this, [this] {
        combatBonus->SetColor(Color::Hex(0xFFE431));
        combatBonus->node->SetActive(true);
    });
    boost.Wait(0.35f).Call(this, [this] { iconRise->node->SetActive(true); });
    boost.Append(AnimMgr::PlayNumberAnimation(combatBonus, before, after, 0.3f));
    boost.Join(Tweens::To(combatBonus, Tint, Color::Hex(0xFF57A6), 0.3f));
    boost.Join(Tweens::To(iconRise->node, Scale.y, 1, 0.1f)).Join(Tweens::To(iconRise, Alpha, 1, 0.1f));
    boost.Wait(0.3f).Append(Tweens::To(combatAnimation, Alpha, 0, 0.1f));
    boost.CallAt(0.25f, this, SoundMgr::PlayCombatIncrease);
    combatTween = boost.OnComplete(this, [this] { combatAnimation->node->SetActive(false); });
}

// Centres the text and the number together, however long the text is.
void HandbookUICtrl::PlaceBoost(float bonus)
{
    constexpr float gap = 12;
    combatBonus->SetText(Format("{0:0.00}%", bonus * 100));  // as the number is written when it has risen
    float words = combatDes->PreferredSize().x, number = combatBonus->PreferredSize().x;
    Anchored.set(*combatDes->node, {-(number + gap) / 2, Anchored.get(*combatDes->node).y});
    Anchored.set(*combatBonus->node, {(words + gap) / 2, Anchored.get(*combatBonus->node).y});
}
