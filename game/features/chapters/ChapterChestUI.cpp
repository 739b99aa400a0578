#include "game/features/chapters/ChapterChestUI.h"

#include "game/audio/SoundMgr.h"
#include "game/core/PlayerData.h"
#include "game/core/TimeUtil.h"
#include "game/features/chapters/ChapterChestModel.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/TipFly.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/LayerDef.h"
#include "game/ui/UISpriteAtlasMgr.h"
#include "game/ui/UIUtil.h"

// A row for a slot and its chest, with a button to unlock or open the chest.
class ChapterChestItem : public engine::VeliskWrapContentItem {
public:
    void Created() override;
    void Update() override;
    void SetData(const ChapterChestData& chest);

    Event<const ChapterChestData&> Event_ShowEnsurePanel;

    Image *FIELD(bg), *FIELD(nameBG), *FIELD(chestImage), *FIELD(multiFunctionImage);
    Label *FIELD(des), *FIELD(prgress), *FIELD(time), *FIELD(btnText), *FIELD(gemText);
    Button* FIELD(multiFunctionBtn);
    Node *FIELD(emptyImage), *FIELD(lockText);
    Label* FIELD(tipText);

private:
    void BtnFunction();

    ChapterChestData data;
};
COMPONENT(ChapterChestItem)

namespace {

constexpr int32_t firstVipSlotText = 23000008;
constexpr int32_t laterVipSlotText = 23000009;
constexpr int32_t unlockButtonText = 23000003;
constexpr int32_t openButtonText = 23000004;

constexpr PriceLook priceLook{"number", Color::Hex(0xF2F3E4), Color::Hex(0xED4685)};

std::string NameOf(const TimedChestData& chest)
{
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(chest.outputIndex);
    return row ? L10NMgr::GetText(row->name) : "";
}

void ShowPriceColor(const ChapterChestData& chest, Label* price)
{
    const TimedChestData* row = chest.Data();
    if (row) ComUtil::SetCurrencyCount(DirectModificationDataID::Gem, row->skipNeedDiamond, price, priceLook);
}

void Open(const ChapterChestData& chest)
{
    if (!ChapterChestModel::OpenChest(chest.pos)) CurrencyNotEnoughUI::Open(DirectModificationDataID::Gem);
}

}  // namespace

void ChapterChestItem::Created()
{
    multiFunctionBtn->click.Add(this, &ChapterChestItem::BtnFunction);
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) { ShowPriceColor(data, gemText); });
}

void ChapterChestItem::SetData(const ChapterChestData& chest)
{
    data = chest;
    bool isOpen = data.SlotState() == ChapterChestSlotState::Unlock;
    const TimedChestData* row = isOpen ? data.Data() : nullptr;
    bg->sprite = UISpriteAtlasMgr::LoadSprite(isOpen ? "type_slot_bg" : "type_slot_bg_lock");
    nameBG->sprite = UISpriteAtlasMgr::LoadSprite(isOpen ? "shop_item_title_bg-1" : "shop_item_title_bg-2");
    lockText->SetActive(!isOpen);
    chestImage->node->SetActive(row);
    emptyImage->SetActive(isOpen && !row);
    constexpr int32_t firstVipSlot = 3;
    if (!isOpen && data.pos >= firstVipSlot) {
        const int32_t tip = data.pos == firstVipSlot ? firstVipSlotText : laterVipSlotText;
        tipText->SetText(Format("{0} {1}", ComUtil::Expression_Warning, L10NMgr::GetText(tip, data.VipLevel())));
    }
    if (!row) return;

    bool isWaiting = data.state == ChapterChestState::Lock, isUnlocking = data.state == ChapterChestState::Unlocking;
    des->SetText(NameOf(*row));
    chestImage->sprite = UISpriteAtlasMgr::LoadSprite(row->outputIndex);
    prgress->node->SetActive(isUnlocking);
    time->node->SetActive(isWaiting || isUnlocking);
    if (isWaiting) {
        std::string whole = TimeUtil::ConvertSecondsToDateTimeString(row->unlockTime);
        time->SetText(Format("<color=#7D5526FF>{0}</color>", whole));
    }
    gemText->node->SetActive(isUnlocking);
    gemText->SetText(Format("{0} {1}", ComUtil::Expression_Gem, row->skipNeedDiamond));
    btnText->SetText(isUnlocking ? "" : L10NMgr::GetText(isWaiting ? unlockButtonText : openButtonText));
    UIUtil::Tint(multiFunctionImage, Color::Hex(isWaiting ? 0x3B5489 : 0x86A15C));
    ShowPriceColor(data, gemText);
}

void ChapterChestItem::Update()
{
    if (data.state == ChapterChestState::Unlocking) {
        std::string left = TimeUtil::ConvertSecondsToDateTimeString(data.TimeLeft());
        time->SetText(Format("<color=#914477FF>{0}</color>", left));
    }
}

void ChapterChestItem::BtnFunction()
{
    if (data.state != ChapterChestState::Lock) return Open(data);
    if (!ChapterChestModel::CanUnlocking()) return Event_ShowEnsurePanel.Raise(data);
    ChapterChestModel::ChangeState(ChapterChestState::Unlocking, data.pos, 0);
}

// Asks whether to open a chest for gems, because another one is already being unlocked.
class ChestEnsurePanel : public Component {
public:
    void Created() override;
    void OnShow(const ChapterChestData& chest);

    Label *FIELD(title), *FIELD(time), *FIELD(needGemCount);
    Image* FIELD(chestImage);
    Button *FIELD(buyBtn), *FIELD(closeBtn);

private:
    ChapterChestData chestData;
};
COMPONENT(ChestEnsurePanel)

void ChestEnsurePanel::Created()
{
    closeBtn->click.Add(this, [this] { node->SetActive(false); });
    buyBtn->click.Add(this, [this] {
        node->SetActive(false);
        Open(chestData);
    });
    PlayerData::Event_DiamondChange().Add(this, [this](int32_t) { ShowPriceColor(chestData, needGemCount); });
}

void ChestEnsurePanel::OnShow(const ChapterChestData& chest)
{
    chestData = chest;
    const TimedChestData& row = *chest.Data();
    title->SetText(NameOf(row));
    time->SetText(TimeUtil::ConvertSecondsToDateTimeString(row.unlockTime));
    chestImage->sprite = UISpriteAtlasMgr::LoadSprite(row.outputIndex);
    needGemCount->SetText(engine::ToText(row.skipNeedDiamond));
    ShowPriceColor(chestData, needGemCount);
    node->SetActive(true);
}

COMPONENT(ChapterChestUI)

void ChapterChestUI::Created()
{
    scrollComponent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<ChapterChestItem>()->Event_ShowEnsurePanel.Add(
            this, [this](const ChapterChestData& chest) { ensurePanel->OnShow(chest); });
    });
    scrollComponent->Rows<ChapterChestItem>([](ChapterChestItem& row, int32_t index) {
        if (const ChapterChestData* chest = ChapterChestModel::ChapterChestDic().Find(index)) row.SetData(*chest);
    });
    ChapterChestModel::Event_StateChange().Add(this, &ChapterChestUI::RefreshContent);
    ChapterChestModel::Event_ShowUnlockAnim().Add(this, &ChapterChestUI::ShowAnim);
}

void ChapterChestUI::RefreshContent()
{
    if (node->IsActiveInTree()) {
        scrollComponent->RefreshWrapContent(int32_t(ChapterChestModel::ChapterChestDic().Size()), true);
    }
}

// Scrolls to the most interesting chest: one that is ready, else one that is being unlocked, else the last locked one.
void ChapterChestUI::ShowUI()
{
    ensurePanel->node->SetActive(false);
    RefreshContent();
    const ChapterChestData* wanted = nullptr;
    for (const auto& [pos, chest] : ChapterChestModel::ChapterChestDic()) {
        bool isLocked = chest.state == ChapterChestState::Lock;
        if (!wanted || chest.state > wanted->state || (isLocked && wanted->state == chest.state)) wanted = &chest;
    }
    // The view begins with the slot before the chest.
    if (wanted) scrollComponent->MoveToTargetPositionAnimated(std::clamp(wanted->pos - 1, 0, 5));
}

void ChapterChestUI::ShowAnim(int32_t object, int32_t slot)
{
    if (!node->IsActiveInTree()) return;
    auto arrived = [this](TipFly& flying) {
        VFXMgr::RemoveTrailVFX(flying.node);
        SoundMgr::PlayGetResource();
        VFXMgr::PlayGetResourceVFX(flyPos->WorldPosition(), SortingLayerDef::UI_EFFECT);
    };
    auto* row = scrollComponent->GetItem(slot);
    AnimMgr::PlayTipFlyAnimation({.startPos = (row ? row->node : scrollComponent->node)->WorldPosition(),
                                  .iconName = engine::ToText(object),
                                  .endPos = flyPos->WorldPosition(),
                                  .callback = Alive(this, arrived)});
}
