#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/Desk.h"
#include "server/Purse.h"
#include "server/SavedIsland.h"
#include "server/SavedLists.h"

using namespace GameProto;
using namespace purse;
using namespace saved_island;
using enum NetAPIDef::Id;

namespace {

// Removes one object from the list of gifts that the player has not received yet. Others of its kind stay, because
// the server may have added them meanwhile.
void PayOff(Login_data& game, uint32_t id)
{
    for (Common_item& owed : *game.mutable_vip_data()->mutable_reward_data()->mutable_list()) {
        if (owed.id() == id && owed.count() > 0) return owed.set_count(owed.count() - 1);
    }
}

void TakeVipRewards(Login_data& game, const Receive_vip_reward_event& event)
{
    for (const Add_object_info& object : event.add_object()) {
        Place(game, object);
        PayOff(game, object.object().id());
    }
    if (event.has_add_floating()) AddLootBall(game, event.add_floating());
    for (const Map_object_data& inside : event.add_floating().include_objects()) PayOff(game, inside.id());
    RemoveIf(*game.mutable_vip_data()->mutable_reward_data()->mutable_list(),
             [](const Common_item& owed) { return owed.count() == 0; });
}

void RefreshVipShop(Login_data& game, const Refresh_vip_shop_event& event)
{
    AddDiamonds(game, -int64_t(event.cost_mount()));
    *game.mutable_vip_data()->mutable_shop_data() = event.data();
}

void BuyInVipShop(Login_data& game, const Buy_vip_shop_article_event& event)
{
    auto& articles = *game.mutable_vip_data()->mutable_shop_data()->mutable_list();
    if (event.index() < uint32_t(articles.size())) {
        auto& article = articles[int(event.index())];
        article.set_sell_flag(true);
        const RandomShopData* row = TableDataMgr::GetSingleRandomShopData(int32_t(article.id()));
        if (row) AddMaterial(game, row->currency, -row->basePrice);
    }
    AddLootBall(game, event.data());
}

}  // namespace

const Subject desks::Vip = {{
    {eCTS_GAMESER_GET_VIP_REWARD, On(TakeVipRewards)},
    {eCTS_GAMESER_UPDATE_VIP_SHOP, On(RefreshVipShop)},
    {eCTS_GAMESER_BUY_VIP_SHOP, On(BuyInVipShop)},
}};
