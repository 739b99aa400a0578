#include "game/purse/ItemInfoUI.h"

#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/purse/PlayerModel.h"
#include "game/purse/ShopWindow.h"
#include "game/tables/L10NMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

COMPONENT(ItemInfoUI)

namespace {

constexpr int32_t tapCoinsText = 24500003;
constexpr int32_t mergeCoinsText = 24500004;
constexpr int32_t sellThingsText = 24500005;
constexpr int32_t forEggsText = 24500007;
constexpr int32_t forStoneStorehousesText = 24500008;
constexpr int32_t mergeRocksText = 24600003;
constexpr int32_t breakRocksText = 24600004;
constexpr int32_t forHousesText = 24600006;
constexpr int32_t forGoldStorehousesText = 24600007;

struct Item {
    PlayerDataType currency;
    const char* icon;
    int32_t (*amount)();
    int32_t (*ceiling)();
    int32_t title;
    std::vector<int32_t> get, spend;  // text ids, one for each line
};

const Item* Find(PlayerDataType currency)
{
    static const Item items[] = {
        {PlayerDataType::CurrentGold,
         "icon_gold_big",
         PlayerData::CurrentGold,
         PlayerData::GoldCeiling,
         Words::Gold,
         {tapCoinsText, mergeCoinsText, sellThingsText},
         {forEggsText, forStoneStorehousesText}},
        {PlayerDataType::CurrentStone,
         "icon_stone_big",
         PlayerData::CurrentStone,
         PlayerData::StoneCeiling,
         Words::Stone,
         {mergeRocksText, breakRocksText},
         {forHousesText, forGoldStorehousesText}},
    };
    auto found = std::ranges::find(items, currency, &Item::currency);
    return found == std::end(items) ? nullptr : found;
}

std::string Lines(const std::vector<int32_t>& texts)
{
    std::string lines;
    for (int32_t text : texts) lines += (lines.empty() ? "" : "\n") + L10NMgr::GetText(text);
    return lines;
}

}  // namespace

void ItemInfoUI::OnCreate() { goStoreBtn->click.Add(this, &ItemInfoUI::GotoShop); }

void ItemInfoUI::Open(PlayerDataType currency)
{
    if (auto* panel = UIMgr::ShowUI<ItemInfoUI>(UIDef::ItemInfoUI)) panel->Fill(currency);
}

void ItemInfoUI::Fill(PlayerDataType currency)
{
    currencyType = currency;
    const Item* item = Find(currency);
    if (!item) return Hide();
    int32_t amount = item->amount(), ceiling = item->ceiling();
    title->SetText(item->title);
    resourcesIcon->sprite = Sprites::Get(item->icon);
    resourcesCurrentCount->SetText(
        Format("<color=#F2F3E4FF>{0}</color>/<color=#F8C527FF>{1}</color>", amount, ceiling));
    progress->SetValueWithOutAnimation(amount < ceiling ? float(amount) / float(ceiling) : 1);
    getDes->SetText(Lines(item->get));
    spendDes->SetText(Lines(item->spend));
    goStoreBtn->node->SetActive(!InRaid());
}

void ItemInfoUI::GotoShop()
{
    Hide();
    ShopWindow::Open(OnIsland() ? ShopTag::CommonShop : ShopTag::PaidGoodsShop, int32_t(currencyType));
}
