#include "game/features/vip/VIPShop.h"

#include <network.pb.h>

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Deeds.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/vip/VIPModel.h"
#include "game/map/entities/MapObject.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/ShopDelivery.h"
#include "game/storage/LocalCache.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

// A place as the player's database has it.
struct StoredPlace {
    bool isBuy = false;
    RandomShopData data;
};
RECORD(StoredPlace, isBuy, data)

namespace {

constexpr int32_t REFRESH_TIME = 4 * 60 * 60;
constexpr int32_t excellentGrade = 7;         // RandomShopData::price is the grade of the goods
constexpr int32_t refreshesToExcellent = 11;  // every 11th refresh brings only excellent goods
constexpr int32_t refreshesToGuarantee = 4;   // the 4th refresh without excellent goods gets some after all

struct Player : Owner {
    std::vector<VIPShop::VipShopItemData> refreshList;
    int32_t vipShopRefreshTimer = 0;
    int64_t freeRTime = 0;                 // server time in seconds from which a refresh is free
    int32_t refreshMount = 0;              // refreshes without excellent goods since the last guaranteed ones
    int32_t refreshAllMount = 0;           // refreshes since the last one that brought only excellent goods
    int32_t useDiamondCardinalNumber = 0;  // refreshes for gems since the last free one
    int32_t lockAnimationStartIndexMount = 0;
};
PerGame<Player, engine::Ends::WithPlayer> P;

using Rows = std::vector<const RandomShopData*>;

Rows Offers(int32_t fromGrade)
{
    Rows rows;
    int32_t stars = PlayerData::TaskStar();
    for (const RandomShopData* row : TableDataMgr::GetAllRandomShopDatas()) {
        bool fitsStars = row->startStarCount == 0 || (stars >= row->startStarCount && stars <= row->endStarCount);
        if (fitsStars && row->price >= fromGrade && HandbookModel::IsKnown(row->needItemID)) rows.push_back(row);
    }
    return rows;
}

// Adds random goods by their weights. The same goods may be drawn several times.
void PickGoods(const Rows& offers, int32_t count)
{
    for (; count > 0; count--) {
        int32_t place = engine::Random::Shared().Pick(offers, &RandomShopData::weight);
        if (place >= 0) P().refreshList.push_back({offers[size_t(place)]});
    }
}

int32_t PlaceCount()
{
    const VIPData* level = TableDataMgr::GetSingleVIPData(PlayerData::VipLevel());
    return level ? level->storeField : 0;
}

const VIPData* NextOpenLevel()
{
    for (const VIPData* level : TableDataMgr::GetAllVIPDatas()) {
        if (level->storeField > PlaceCount()) return level;
    }
    return nullptr;
}

void SetFreeRefreshTime(int64_t time)
{
    Player& p = P();
    TimerMgr::CloseOneTimer(p.vipShopRefreshTimer);
    p.freeRTime = time;
    if (int32_t left = VIPShop::CurrentTime(); left > 0) {
        auto tell = Alive(&p, [] { VIPShop::Event_RefreshTimeChange().Raise(); });
        p.vipShopRefreshTimer = TimerMgr::OpenOneTimerWithSecond(float(left), tell);
    }
    VIPShop::Event_RefreshTimeChange().Raise();
}

void UpdateServerData(int32_t costMount)
{
    const Player& p = P();
    Refresh_vip_shop_event event;
    event.set_cost_mount(uint32_t(costMount));
    Vip_shop_data& shop = *event.mutable_data();
    // If a refresh is free now, any time in the past says so.
    shop.set_refresh_time(uint64_t(VIPShop::CurrentTime() > 0 ? p.freeRTime : TimerMgr::GetSeconds() - 100));
    for (const VIPShop::VipShopItemData& place : p.refreshList) {
        Vip_shop_info& info = *shop.add_list();
        info.set_id(uint32_t(place.data->id));
        info.set_sell_flag(place.isBuy);
    }
    shop.set_refresh_mount(uint32_t(p.refreshMount));
    shop.set_use_diamond_cardinal_mount(uint32_t(p.useDiamondCardinalNumber));
    shop.set_refresh_all_mount(uint32_t(p.refreshAllMount));
    shop.set_lock_animation_start_index(uint32_t(p.lockAnimationStartIndexMount));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_VIP_SHOP, &event);
}

bool IsExcellent(const VIPShop::VipShopItemData& place) { return place.data->price >= excellentGrade; }

// After several refreshes without excellent goods, the last place gets some.
void AddOverdueExcellent()
{
    Player& p = P();
    if (p.refreshList.empty() || std::ranges::any_of(p.refreshList, IsExcellent)) return;
    if (++p.refreshMount < refreshesToGuarantee) return;
    Rows excellent = Offers(excellentGrade);
    if (excellent.empty()) return;  // the next refresh tries again
    p.refreshList.back().data = excellent[size_t(engine::Random::Shared().Int(0, int32_t(excellent.size())))];
    p.refreshMount = 0;
}

}  // namespace

const std::vector<VIPShop::VipShopItemData>& VIPShop::RefreshList() { return P().refreshList; }

int32_t VIPShop::CurrentTime()
{
    return int32_t(std::clamp<int64_t>(P().freeRTime - TimerMgr::GetSeconds(), 0, REFRESH_TIME));
}

int32_t VIPShop::RefreshNeedDiamond() { return P().useDiamondCardinalNumber < 6 ? 5 : 10; }
int32_t VIPShop::RefreshAllMount() { return P().refreshAllMount; }

bool VIPShop::RefreshVipData()
{
    if (VIPModel::IsShopAsked()) return false;
    Player& p = P();
    int32_t price = CurrentTime() > 0 ? RefreshNeedDiamond() : 0;
    if (PlayerData::CurrentGem() < price) return false;
    if (price > 0) ComUtil::ChangeDirectModificationData(DirectModificationDataID::Gem, -price);

    p.useDiamondCardinalNumber = price > 0 ? p.useDiamondCardinalNumber + 1 : 0;
    p.refreshAllMount = (p.refreshAllMount + 1) % refreshesToExcellent;
    p.refreshList.clear();
    PickGoods(Offers(p.refreshAllMount == 0 ? excellentGrade : 0), PlaceCount());
    AddOverdueExcellent();
    SetFreeRefreshTime(TimerMgr::GetSeconds() + REFRESH_TIME);
    UpdateServerData(price);
    Event_VIPRefresh().Raise(true);

    Deeds::Tell({Deed::VipShopRefreshed});
    AnalyticsModel::UserDefineEvent(SelfEvent::VIP_SHOP_REFRESH_COUNT);
    if (price == 0) AnalyticsModel::UserDefineEvent(SelfEvent::VIP_SHOP_REFRESH_FREE);
    return true;
}

bool VIPShop::BuyVIPShopObject(int32_t index, const RandomShopData& shown)
{
    if (VIPModel::IsShopAsked()) return false;
    Player& p = P();
    if (index < 0 || size_t(index) >= p.refreshList.size()) return false;
    VipShopItemData& place = p.refreshList[size_t(index)];
    if (place.data->id != shown.id) return false;
    int32_t object = engine::text::ToInt(shown.index).value_or(0);
    // SellOnce also sets place.isBuy.
    const MapObject* ball = ShopDelivery::SellOnce(place.isBuy, object, shown.number, shown.currency, shown.basePrice);
    if (!ball) return false;

    Buy_vip_shop_article_event event;
    event.set_index(uint32_t(index));
    *event.mutable_data() = DataConvert::GetMapObjectData(*ball);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_BUY_VIP_SHOP, &event);
    AnalyticsModel::UserDefineEvent(SelfEvent::VIP_SHOP_BUY_COUNT);
    AnalyticsModel::UserDefineEvent(SelfEvent::VIP_SHOP_BUY_ITEM, shown.index);
    return true;
}

int32_t VIPShop::GetNextOpenLevel()
{
    const VIPData* level = NextOpenLevel();
    return level ? level->id : 0;
}

int32_t VIPShop::GetNextOpenLevelStoreField()
{
    const VIPData* level = NextOpenLevel();
    return level ? level->storeField : PlaceCount();
}

int32_t VIPShop::LockAnimationStartIndexMount() { return P().lockAnimationStartIndexMount; }

void VIPShop::SeeNewPlaces()
{
    const auto places = int32_t(P().refreshList.size());
    const bool hasChanged = std::exchange(P().lockAnimationStartIndexMount, places) != places;
    // While the shop is being loaded, the report would replace the server's goods by none or by old ones.
    if (hasChanged && places > 0 && !VIPModel::IsShopAsked()) UpdateServerData(0);
}

void VIPShop::SaveVIPShopData()
{
    const Player& p = P();
    if (p.refreshList.empty()) return;  // the shop is not loaded yet
    std::vector<StoredPlace> places;
    for (const VipShopItemData& place : p.refreshList) places.push_back({place.isBuy, *place.data});
    LocalCache::Store().Run("REPLACE INTO vip_data VALUES (1, ?, ?, ?, ?, ?, ?)",
                            CurrentTime() + TimerMgr::GetSeconds(), engine::ToJson(places), p.refreshMount,
                            p.refreshAllMount, p.useDiamondCardinalNumber, p.lockAnimationStartIndexMount);
}

void VIPShop::LoadFromCache()
{
    Player& p = P();
    p.refreshMount = p.refreshAllMount = p.useDiamondCardinalNumber = p.lockAnimationStartIndexMount = 0;
    for (auto row : LocalCache::LoadTable("vip_data")) {
        p.refreshMount = row["refreshMount"].Int();
        p.refreshAllMount = row["refreshAllMount"].Int();
        p.useDiamondCardinalNumber = row["useDiamondCardinalNumber"].Int();
        p.lockAnimationStartIndexMount = row["lockAnimationStartIndexMount"].Int();
    }
}

void VIPShop::LoadFromServer(const Vip_shop_data& saved)
{
    Player& p = P();
    p.refreshList.clear();
    for (const Vip_shop_info& info : saved.list()) {
        // Goods whose table row is gone are dropped, and OpenPlaces puts others in their place.
        const RandomShopData* row = TableDataMgr::GetSingleRandomShopData(int32_t(info.id()));
        if (row) p.refreshList.push_back({row, info.sell_flag()});
    }
    p.refreshMount = int32_t(saved.refresh_mount());
    p.refreshAllMount = int32_t(saved.refresh_all_mount()) % refreshesToExcellent;
    p.useDiamondCardinalNumber = int32_t(saved.use_diamond_cardinal_mount());
    p.lockAnimationStartIndexMount = int32_t(saved.lock_animation_start_index());
    SetFreeRefreshTime(saved.list().empty() ? 0 : int64_t(saved.refresh_time()));
    OpenPlaces();
    Event_VIPRefresh().Raise(false);
}

void VIPShop::OpenPlaces()
{
    Player& p = P();
    auto open = int32_t(p.refreshList.size());
    if (open >= PlaceCount() || VIPModel::IsShopAsked()) return;
    p.lockAnimationStartIndexMount = open;
    PickGoods(Offers(0), PlaceCount() - open);
    UpdateServerData(0);
}
