#include "game/features/raids/PlunderRewardItem.h"

#include "game/features/activities/ActivityNormolRewardItem.h"
#include "game/ui/SharedLooks.h"

FIELDS(PlunderRewardItem, engine::VeliskWrapContentItem, card, rarityImageMask, rarityImage, rarityText, panel,
       rewardItemPredf)

void PlunderRewardItem::Created() { cells.push_back(rewardItemPredf); }

void PlunderRewardItem::Show(int32_t rarity, const Dict<int32_t, int32_t>& items)
{
    constexpr float width = 628, height = 180, further = 110;  // further: added for each line of cells after the first
    constexpr float line = 100;
    rarityImage->sprite = rarityImageMask->sprite = SharedLooks::GetMapobjectQualityIcon(rarity);
    rarityText->SetText(SharedLooks::RarityToString(rarity));
    while (cells.size() < items.Size()) {
        Node* made = Templates::Copy(rewardItemPredf->node, panel);
        cells.push_back(made->Get<ActivityNormolRewardItem>());
    }
    size_t used = 0;
    for (const auto& [id, count] : items) {
        cells[used]->node->SetActive(true);
        cells[used++]->Init(id, count);
    }
    for (size_t i = used; i < cells.size(); i++) cells[i]->node->SetActive(false);
    auto moreLines = float((std::max<size_t>(items.Size(), 1) - 1) / 5);
    float more = moreLines * further;
    engine::Size.set(*panel, {567, 113 + moreLines * line});
    engine::Size.set(*card, {width, height + more});
    SetOwnSize({width, height + more});
}
