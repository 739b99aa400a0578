#include "game/features/chapters/ChapterChest.h"

#include "game/features/chapters/ChapterChestModel.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(ChapterChest, Component, slots, slotImages)

void ChapterChest::Created() { ChapterChestModel::Event_StateChange().Add(this, &ChapterChest::Refresh); }

void ChapterChest::Refresh()
{
    constexpr size_t ownSlots = 3;  // the others are a VIP's
    for (size_t i = 0; i < slots.size(); i++) {
        const ChapterChestData* chest = ChapterChestModel::ChapterChestDic().Find(int32_t(i));
        bool isOpen = chest && chest->SlotState() == ChapterChestSlotState::Unlock;
        slots[i]->SetActive(isOpen);
        if (!isOpen) continue;
        slotImages[i]->node->SetActive(chest->state != ChapterChestState::Empty);
        if (chest->state == ChapterChestState::Empty) continue;
        slotImages[i]->sprite =
            UISpriteAtlasMgr::LoadSprite(Format("icon_chapter_chest_{0}slot_{1}", i < ownSlots ? "" : "vip_",
                                                chest->state == ChapterChestState::Lock ? "idle" : "unlocking"));
    }
}
