#include "game/features/chapters/ChapterChest.h"

#include "game/features/chapters/ChapterChestModel.h"
#include "game/ui/UISpriteAtlasMgr.h"

COMPONENT(ChapterChest)

constexpr size_t firstVipSlot = 3;
constexpr int32_t chestsText = 23000001, tapToUnlockText = 23000020, tapToOpenText = 23000021;

void ChapterChest::Created() { ChapterChestModel::Event_StateChange().Add(this, &ChapterChest::Refresh); }

void ChapterChest::Refresh()
{
    bool isAnyLocked = false;
    for (size_t i = 0; i < slots.size(); i++) {
        const ChapterChestData* chest = ChapterChestModel::ChapterChestDic().Find(int32_t(i));
        bool isOpen = chest && chest->SlotState() == ChapterChestSlotState::Unlock;
        slots[i]->SetActive(isOpen);
        if (!isOpen) continue;
        slotImages[i]->node->SetActive(chest->state != ChapterChestState::Empty);
        if (chest->state == ChapterChestState::Empty) continue;
        isAnyLocked |= chest->state == ChapterChestState::Lock;
        slotImages[i]->sprite =
            UISpriteAtlasMgr::LoadSprite(Format("icon_chapter_chest_{0}_{1}", i < firstVipSlot ? "slot" : "vip_slot",
                                                chest->state == ChapterChestState::Lock ? "idle" : "unlocking"));
    }
    int32_t words = chestsText;
    if (isAnyLocked && ChapterChestModel::CanUnlocking()) words = tapToUnlockText;
    if (ChapterChestModel::HasUnlockableChest()) words = tapToOpenText;
    // The strip beside the cards cannot be tapped.
    chestWords->SetText(node->Get<Button>()->interactable ? words : chestsText);
}
