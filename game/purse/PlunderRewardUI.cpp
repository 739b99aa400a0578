#include "game/purse/PlunderRewardUI.h"

#include "game/purse/ActivityNormolRewardItem.h"
#include "game/ui/CommonObjectMessage.h"
#include "game/ui/SharedLooks.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

// A row of PlunderRewardUI: the items of one rarity, five to a line.
class PlunderRewardItem : public engine::VeliskWrapContentItem {
public:
    void Created() override { cells.push_back(rewardItemPredf); }
    void Show(int32_t rarity, const Dict<int32_t, int32_t>& items);

private:
    Node* FIELD(card);
    Image *FIELD(rarityImageMask), *FIELD(rarityImage);
    Label* FIELD(rarityText);
    Node* FIELD(panel);
    ActivityNormolRewardItem* FIELD(rewardItemPredf);
    std::vector<ActivityNormolRewardItem*> cells;
};
COMPONENT(PlunderRewardItem)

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

COMPONENT(PlunderRewardUI)

void PlunderRewardUI::Open(int32_t title, const Items& items)
{
    if (auto* panel = UIMgr::ShowUI<PlunderRewardUI>(UIDef::RewardShowUI)) panel->Fill(title, items);
}

void PlunderRewardUI::OnCreate()
{
    rewardList->Rows<PlunderRewardItem>([this](PlunderRewardItem& row, int32_t index) {
        auto one = std::next(byRarity.begin(), index);
        row.Show(one->first, one->second);
    });
}

void PlunderRewardUI::Fill(int32_t title, const Items& items)
{
    titleText->SetText(title);
    byRarity.clear();
    for (const auto& [id, count] : items) {
        byRarity[CommonObjectMessage::GetCommonObjectMessage(id).Rarity()][id] = count;
    }
    rewardList->RefreshWrapContent(int32_t(byRarity.size()), true);
    rewardList->MoveTargetToCenter(0);
}
