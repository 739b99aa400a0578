#include "game/purse/PlunderRewardItem.h"

#include "game/purse/ActivityNormolRewardItem.h"
#include "game/ui/SharedLooks.h"

FIELDS(PlunderRewardItem, engine::VeliskWrapContentItem, card, rarityImageMask, rarityImage, rarityText, panel,
       rewardItemPredf)

void PlunderRewardItem::Created() { cells.push_back(rewardItemPredf); }

void PlunderRewardItem::Show(int32_t rarity, const Dict<int32_t, int32_t>& items)
{
    constexpr size_t cellsInALine = 5;
    constexpr float cardHeight = 180, panelHeight = 113;                // with one line of cells
    constexpr float cardHeightPerLine = 110, panelHeightPerLine = 100;  // for each further line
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
    const size_t lines = (items.Size() + cellsInALine - 1) / cellsInALine;
    const float furtherLines = lines > 1 ? float(lines - 1) : 0;
    const Vec2 cardSize(628, cardHeight + furtherLines * cardHeightPerLine);
    engine::Size.set(*panel, {567, panelHeight + furtherLines * panelHeightPerLine});
    engine::Size.set(*card, cardSize);
    SetOwnSize(cardSize);
}
