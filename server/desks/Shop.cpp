#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "game/tables/CommonRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/Desk.h"
#include "server/Purse.h"
#include "server/SavedGame.h"
#include "server/SavedIsland.h"
#include "server/SavedLists.h"

using namespace GameProto;
using namespace purse;
using namespace saved_island;
using enum NetAPIDef::Id;

namespace {

// Takes the price of a purchase. `purchases` already counts it, but the price depends on the number before.
template <class Row>
void Pay(Login_data& game, const Row* row, uint32_t purchases)
{
    if (row && purchases > 0) AddMaterial(game, row->currency, -int64_t(row->PriceAfter(int32_t(purchases) - 1)));
}

void PayInShop(Login_data& game, Shop_type type, const Shop_item_data& item)
{
    auto id = int32_t(item.id());
    switch (type) {
        case BUILDING_SHOP:
            return Pay(game, TableDataMgr::GetSingleBuildShopData(id), item.buy_count());
        case TIMED_SHOP:
            return Pay(game, TableDataMgr::GetSingleTimedShopData(id), item.buy_count());
        default:
            return Pay(game, TableDataMgr::GetSingleShopData(id), item.buy_count());
    }
}

// The purchase of some buildings also raises the price of others.
void RaiseRelated(Shop_list_data& shop, uint32_t id)
{
    const BuildShopData* row = TableDataMgr::GetSingleBuildShopData(int32_t(id));
    if (!row) return;
    for (int32_t other : row->increaseRelated) {
        if (uint32_t(other) == id || !TableDataMgr::GetSingleBuildShopData(other)) continue;
        Shop_item_data& related = EntryOf(*shop.mutable_shop_item(), uint32_t(other));
        related.set_buy_count(related.buy_count() + 1);
    }
}

void Trade(Login_data& game, const Shop_event& event)
{
    Shop_list_data& shop = SavedGame::ShopOf(game, event.type());
    if (event.operate() == SHOP_CREATE_LIMIT) shop.clear_shop_item();
    if (event.operate() == SHOP_BUY) PayInShop(game, event.type(), event.data());

    if (event.has_data()) EntryOf(*shop.mutable_shop_item(), event.data().id()) = event.data();
    if (event.operate() == SHOP_BUY && event.type() == BUILDING_SHOP) RaiseRelated(shop, event.data().id());
    for (const Shop_act_data& act : event.object_list()) {
        if (act.has_item_data()) EntryOf(*shop.mutable_shop_item(), act.item_data().id()) = act.item_data();
        if (event.type() == LEVEL_SHOP) continue;  // only the client stores the objects on a chapter's map
        if (act.has_monster()) AddMonster(game, act.monster());
        if (!act.has_entity()) continue;
        Add_object_info bought;
        *bought.mutable_object() = act.entity();
        if (!act.floating_flag()) *bought.mutable_coord() = act.coord();
        Place(game, bought);
    }
}

Game_common_status BuySpecialGoods(Login_data& game, const Buy_special_item_event& event,
                                   Buy_special_item_response& answer)
{
    answer.set_item_id(event.item_id());
    answer.set_index(event.index());
    const VariableData* row = TableDataMgr::GetSingleVariableData(int32_t(event.item_id()));
    size_t offer = event.index();
    if (!row || offer >= std::min(row->cost.size(), row->lootNum.size())) return GAME_COMMON_STATUS_FAILED;
    if (game.essential_data().diamond() < uint64_t(row->cost[offer])) return GAME_COMMON_STATUS_LESS_DIAMOND;
    AddDiamonds(game, -row->cost[offer]);
    Common_item& item = EntryOf(*game.mutable_game_data()->mutable_extend_data()->mutable_bag(), event.item_id());
    item.set_count(item.count() + uint32_t(row->lootNum[offer]));
    return GAME_COMMON_STATUS_SUCCESS;
}

}  // namespace

const Subject desks::Shop = {{
    {eCTS_GAMESER_ACT_SHOP, On(Trade)},
    {eCTS_GAMESER_BUY_SPECIAL_ITEM, On(BuySpecialGoods)},
}};
