#include "game/features/alliance/LeagueShopModel.h"

#include <network.pb.h>

#include "engine/core/Random.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/purse/BackpackModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/ShopDelivery.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

constexpr int32_t REFRESH_TIME = 7 * 24 * 3600;

struct Player : Owner {
    std::vector<LeagueShopModel::LeagueShopItemData> refreshList;
    int32_t leagueShopRefreshTimer = 0;
};
PerGame<Player, engine::Ends::WithPlayer> P;

bool IsOffered(const LeagueShopData& row)
{
    int32_t stars = PlayerData::TaskStar();
    bool isInRange = row.startStarCount == 0 || (stars >= row.startStarCount && stars <= row.endStarCount);
    return isInRange && row.weight > 0 && HandbookModel::IsKnown(row.needItemID);
}

// Fills the shop at random, by the weights of the goods. The same goods may come up more than once.
void PickGoods()
{
    P().refreshList.clear();
    std::vector<const LeagueShopData*> offers;
    std::ranges::copy_if(TableDataMgr::GetAllLeagueShopDatas(), std::back_inserter(offers),
                         [](const LeagueShopData* row) { return IsOffered(*row); });
    for (int32_t i = 0; i < LeagueShopModel::REFRESH_COUNT && !offers.empty(); i++) {
        int32_t place = engine::Random::Shared().Pick(offers, &LeagueShopData::weight);
        P().refreshList.push_back({offers[size_t(place)]});
    }
}

void Refresh(int32_t fee)
{
    PickGoods();
    Alliance_shop_event event;
    event.set_type(ACT_ALLIANCE_SHOP_TYPE_REFRESH);
    event.set_cost_mount(uint32_t(fee));
    for (const auto& place : P().refreshList) {
        event.mutable_shop_state_list()->add_list()->set_id(uint32_t(place.data->id));
    }
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_ALLIANCE_SHOP, &event);
    BackpackModel::OutdateAnswer();  // a reply under way would bring the old goods back
    LeagueShopModel::Event_Refresh().Raise();
}

void StartRefreshTimer(int64_t left)
{
    constexpr int32_t serverFirst = 10;  // seconds of delay, so that the refresh is due at the server too
    Player& p = P();
    TimerMgr::CloseOneTimer(p.leagueShopRefreshTimer);
    p.leagueShopRefreshTimer = 0;
    if (left < 1) return Debug::Log("当前联盟商店时间为零，为免费");
    auto exchange = Alive(&p, [] {
        Refresh(0);
        StartRefreshTimer(REFRESH_TIME);
    });
    p.leagueShopRefreshTimer = TimerMgr::OpenOneTimerWithSecond(float(left + serverFirst), exchange);
}

}  // namespace

void LeagueShopModel::InitServerData(const Alliance_shop_data* saved)
{
    const Alliance_shop_data& shop = saved ? *saved : Alliance_shop_data::default_instance();
    Player& p = P();
    p.CancelAll();
    p.refreshList.clear();
    for (const Item_state& place : shop.state_list().list()) {
        const LeagueShopData* row = TableDataMgr::GetSingleLeagueShopData(int32_t(place.id()));
        if (row) p.refreshList.push_back({row, place.sell_flag()});
    }
    StartRefreshTimer(saved ? int64_t(shop.next_refresh_time()) - TimerMgr::GetSeconds() : REFRESH_TIME);
    // A purchase is reported by the goods' index in the list. If an update has removed goods from the tables, the
    // indices no longer match the server's, so the shop is filled anew.
    bool isWhole = int32_t(p.refreshList.size()) == shop.state_list().list_size();
    if (p.refreshList.empty() || !isWhole) {
        Debug::Log(saved ? "联盟商店列表无数据，向服务器发送新的联盟商店数据"
                         : "联盟商店无数据，向服务器发送新的联盟商店数据");
        return Refresh(0);
    }
    if (shop.refresh_flag()) {
        Refresh(0);
        return Debug::Log("联盟商店标签设置为True,向服务器发送刷新数据");
    }
    Debug::Log("正常刷新联盟商店数据");
    Event_Refresh().Raise();
}

const std::vector<LeagueShopModel::LeagueShopItemData>& LeagueShopModel::RefreshList() { return P().refreshList; }

int32_t LeagueShopModel::CurrentTime()
{
    int32_t timer = P().leagueShopRefreshTimer;
    return TimerMgr::IsTimerOpen(timer) ? TimerMgr::GetRemainTimeToInt(timer) : 0;
}

int32_t LeagueShopModel::CostCount() { return ConstValueMgr::Constant(303); }

bool LeagueShopModel::RefreshShopData()
{
    if (CurrentTime() < 1) {
        AnalyticsModel::UserDefineEvent(SelfEvent::League_Shop_Free_Refresh);
        Refresh(0);
        StartRefreshTimer(REFRESH_TIME);
        return true;
    }
    int32_t fee = CostCount();
    if (!ComUtil::JugeDirectModificationEnough(DirectModificationDataID::UnionCurrency, fee)) return false;
    AnalyticsModel::UserDefineEvent(SelfEvent::League_Shop_UnionCurrency_Refresh);
    ComUtil::ChangeDirectModificationData(DirectModificationDataID::UnionCurrency, -fee);
    Refresh(fee);
    return true;
}

bool LeagueShopModel::BuyLeagueShopObject(int32_t index, const LeagueShopData& shown)
{
    Player& p = P();
    if (index < 0 || size_t(index) >= p.refreshList.size()) return false;
    LeagueShopItemData& place = p.refreshList[size_t(index)];
    if (place.data->id != shown.id) return false;
    const int32_t objectId = shown.index;
    // If the player can buy the goods, this also sets place.isBuy.
    const MapObject* ball =
        ShopDelivery::SellOnce(place.isBuy, objectId, shown.number, shown.currency, shown.basePrice);
    if (!ball) return false;

    Alliance_shop_event event;
    event.set_type(ACT_ALLIANCE_SHOP_TYPE_BUY);
    event.set_index(uint32_t(index));
    *event.mutable_data() = DataConvert::GetMapObjectData(*ball);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_ALLIANCE_SHOP, &event);
    AnalyticsModel::UserDefineEvent(SelfEvent::League_Shop_Buy_Item, Format("{0}", objectId));
    Event_Refresh().Raise();
    return true;
}
