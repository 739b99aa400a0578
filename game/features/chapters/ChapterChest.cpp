#include "game/features/chapters/ChapterChest.h"

#include "game/features/chapters/ChapterChestModel.h"
#include "game/ui/UISpriteAtlasMgr.h"

FIELDS(ChapterChest, Component, slots, slotImages)

void ChapterChest::Created() { ChapterChestModel::Event_StateChange().Add(this, &ChapterChest::Refresh); }

void ChapterChest::Refresh()
{
    for (size_t i = 0; i < slots.size(); i++) {
        const ChapterChestData* chest = ChapterChestModel::ChapterChestDic().Find(int32_t(i));
        bool isOpen = chest && chest->SlotState() == ChapterChestSlotState::Unlock;
        slots[i]->SetActive(isOpen);
        if (!isOpen) continue;
        slotImages[i]->node->SetActive(chest->state != ChapterChestState::Empty);
        if (chest->state == ChapterChestState::Empty) continue;
        const char* look = chest->state == ChapterChestState::Lock        ? ""
                           : chest->state == ChapterChestState::Unlocking ? "_ripening"
                                                                          : "_ready";
        slotImages[i]->sprite = UISpriteAtlasMgr::LoadSprite(Format("chapter_chest_{0}{1}", chest->id, look));
    }
}
