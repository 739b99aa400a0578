#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/Desk.h"
#include "server/Purse.h"
#include "server/SavedIsland.h"

using namespace GameProto;
using namespace purse;
using namespace saved_island;
using enum NetAPIDef::Id;

namespace {

void VipRewards(Login_data& game, const Receive_vip_reward_event& event)
{
    for (const Add_object_info& object : event.add_object()) Place(game, object);
    if (event.has_add_floating()) AddLootBall(game, event.add_floating());
    game.mutable_vip_data()->clear_reward_data();
}

void VipShopRefresh(Login_data& game, const Refresh_vip_shop_event& event)
{
    AddDiamonds(game, -int64_t(event.cost_mount()));
    *game.mutable_vip_data()->mutable_shop_data() = event.data();
}

void VipShopPurchase(Login_data& game, const Buy_vip_shop_article_event& event)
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
    {eCTS_GAMESER_GET_VIP_REWARD, On(VipRewards)},
    {eCTS_GAMESER_UPDATE_VIP_SHOP, On(VipShopRefresh)},
    {eCTS_GAMESER_BUY_VIP_SHOP, On(VipShopPurchase)},
}};
