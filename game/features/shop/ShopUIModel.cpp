#include "game/features/shop/ShopUIModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/features/chapters/LandKeeper.h"
#include "game/features/festivals/MajorFestivalsChapterModel.h"
#include "game/features/festivals/MajorFestivalsModel.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/shop/ShopMessages.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PaidRequest.h"
#include "game/storage/LocalCache.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;
using Offer = ShopUIModel::Offer;
using List = ShopUIModel::List;
using Offers = Dict<int32_t, Offer>;

namespace {

struct State : Owner {
    Offers buildingShopDic, commonShopDic;
    PaidRequest buyingActivityShop;
    bool isOpeningEnsureUI = false;
};
PerGame<State> S;

bool IsOfType(const CommonShopGameData& item, int32_t type)
{
    return item.OtherShopData() && item.OtherShopData()->type == type;
}

// How the server and the statistics tell the shops apart.
struct Shop {
    Shop_type type;
    SelfEvent countEvent;
    std::optional<SelfEvent> itemEvent;
};
Shop ShopOf(const CommonShopGameData& item)
{
    if (item.BuildTableData()) {
        return {BUILDING_SHOP, SelfEvent::BUILDING_SHOP_BUY_COUNT, SelfEvent::BUILDING_SHOP_BUY_ITEM};
    }
    if (IsOfType(item, ShopData::Shop_Type_Egg))
        return {EGGS_SHOP, SelfEvent::EGG_SHOP_BUY_COUNT, SelfEvent::EGG_SHOP_BUY_ITEM};
    if (IsOfType(item, ShopData::Shop_Type_Level)) return {LEVEL_SHOP, SelfEvent::LEVEL_SHOP_BUY_COUNT, {}};
    return {CHEST_SHOP, SelfEvent::CHEST_SHOP_BUY_COUNT, SelfEvent::CHEST_SHOP_BUY_ITEM};
}

Offers* OffersOf(Shop_type type)
{
    if (type == BUILDING_SHOP) return &S().buildingShopDic;
    return type == CHEST_SHOP || type == EGGS_SHOP ? &S().commonShopDic : nullptr;
}

template <class F>
void ForEachOffer(F visit)
{
    for (Offers* items : {&S().buildingShopDic, &S().commonShopDic}) {
        for (auto& [id, item] : *items) visit(*item);
    }
}

void CheckShopItemState()
{
    int32_t stars = PlayerData::TaskStar();
    ForEachOffer([stars](CommonShopGameData& item) {
        if (item.state == ShopItemState::Locked && stars >= item.UnlockStart()) {
            item.state = ShopItemState::UnlockButNotClick;
        }
    });
    ShopUIModel::Event_RefreshRedPoint().Raise();
}

void InitializeTableData()
{
    State& s = S();
    s.CancelAll();
    s.buildingShopDic.Clear();
    s.commonShopDic.Clear();
    s.isOpeningEnsureUI = false;
    for (const BuildShopData* row : TableDataMgr::GetAllBuildShopDatas()) {
        s.buildingShopDic[row->id] = std::make_shared<CommonShopGameData>(row);
    }
    for (const ShopData* row : TableDataMgr::GetAllShopDatas()) {
        // FindOrAddOffers adds the goods of chapters and festivals when the shop shows them.
        if (row->type == ShopData::Shop_Type_Level) continue;
        s.commonShopDic[row->id] = std::make_shared<CommonShopGameData>(row);
    }
    PlayerData::Event_TaskStarCountChanged().Add(&s, [](int32_t) {
        CheckShopItemState();
        ShopUIModel::Event_RefreshPrice().Raise();
    });
    // Some goods are offered only once the player has opened a certain card in the handbook.
    HandbookModel::Event_UnlockOneHandbook().Add(&s, [](const HandbookModel::Entry&) { CheckShopItemState(); });
}

void Restore(Offers& items, int32_t id, int32_t buyCount, int32_t state)
{
    Offer* item = items.Find(id);
    if (!item) return;
    (*item)->buyCount = buyCount;
    if (Shop_item_state_IsValid(state)) (*item)->state = ShopItemState(state);
}

template <class F>
List Offered(F isWanted)
{
    List list;
    for (const Offers* items : {&S().buildingShopDic, &S().commonShopDic}) {
        for (const auto& [id, item] : *items) {
            const ShopData* row = item->OtherShopData();
            if (isWanted(*item) && (!row || HandbookModel::IsKnown(row->unlockNeedItemID))) list.push_back(item);
        }
    }
    std::ranges::stable_sort(list, {}, [](const Offer& item) { return item->UnlockStart(); });
    return list;
}

int32_t CountNew(const List& list)
{
    return int32_t(std::ranges::count(list, ShopItemState::UnlockButNotClick, [](const Offer& i) { return i->state; }));
}

// Buying a building may also raise the price of related ones.
void UpdateBuyCounts(CommonShopGameData& item)
{
    item.buyCount++;
    if (!item.BuildTableData()) return;
    for (int32_t id : item.BuildTableData()->increaseRelated) {
        Offer* related = S().buildingShopDic.Find(id);
        if (related && id != item.ShopID()) (*related)->buyCount++;
    }
}

void Save(const Offers& items, const char* table)
{
    LocalCache::Store().Run(Format("DELETE FROM {0}", table));
    std::string insert = Format("INSERT INTO {0} VALUES (?, ?, ?, ?, ?)", table);
    for (const auto& [id, item] : items) {
        if (IsOfType(*item, ShopData::Shop_Type_Level)) continue;
        // The last column, shop_type, holds the count, too; nothing reads it.
        LocalCache::Store().Run(insert, PlayerData::UserID(), id, item->buyCount, item->state, item->buyCount);
    }
}

void Load(Offers& items, const char* table)
{
    for (auto row : LocalCache::LoadTable(table)) {
        Restore(items, row["id"].Int(), row["buy_count"].Int(), row["shop_item_state"].Int());
    }
}

}  // namespace

// ---- loading and saving

void ShopUIModel::LoadGameDataFromServer(const Shop_data& serverData)
{
    Debug::Log("ShopUIModel -> 加载服务端的商店数据");
    InitializeTableData();
    const Shop_list_data *timed = nullptr, *paid = nullptr;
    for (const Shop_list_data& shop : serverData.list_data()) {
        if (shop.type() == TIMED_SHOP) timed = &shop;
        if (shop.type() == DIAMOND_SHOP) paid = &shop;
        Offers* items = OffersOf(shop.type());
        if (!items) continue;
        for (const Shop_item_data& item : shop.shop_item()) {
            Restore(*items, int32_t(item.id()), int32_t(item.buy_count()), item.state());
        }
    }
    CheckShopItemState();
    LoadLimitShop(timed);
    LoadPaidShopData(paid);
    Event_RefreshPrice().Raise();
}

void ShopUIModel::LoadGameDataFromCache()
{
    InitializeTableData();
    Load(S().buildingShopDic, "building_shop_data");
    Load(S().commonShopDic, "common_shop_data");
    CheckShopItemState();
    InitializeLimitShopFromCache();
    LoadPaidShopDataFromCache();
    Event_RefreshPrice().Raise();
}

void ShopUIModel::SaveAllShopData()
{
    Save(S().commonShopDic, "common_shop_data");
    Save(S().buildingShopDic, "building_shop_data");
    SaveLimitShop();
    SavePaidShopData();
}

// ---- what is offered

List ShopUIModel::EggShopList()
{
    return Offered([](const CommonShopGameData& item) { return IsOfType(item, ShopData::Shop_Type_Egg); });
}

List ShopUIModel::BuildingShopList()
{
    return Offered([](const CommonShopGameData& item) {
        return item.BuildTableData() || IsOfType(item, ShopData::Shop_Type_Chest);
    });
}

// The goods of a chapter or a festival's island. `bought` holds how many of each the player has bought already.
static List FindOrAddOffers(const std::vector<int32_t>& products, const Dict<int32_t, int32_t>& bought = {})
{
    List list;
    for (int32_t id : products) {
        const ShopData* row = TableDataMgr::GetSingleShopData(id);
        if (!row) continue;
        Offer& item = S().commonShopDic[id];
        if (!item) {
            item = std::make_shared<CommonShopGameData>(row);
            item->state = ShopItemState::Unlocked;
            item->buyCount = bought.Get(id);
        }
        list.push_back(item);
    }
    return list;
}

List ShopUIModel::GetCurrentLevelShop()
{
    const LevelData* level = TableDataMgr::GetSingleLevelData(MapMgr::CurrentChapterIndex());
    return level ? FindOrAddOffers(level->productList) : List();
}

List ShopUIModel::GetCurrntFestivalLevelShop()
{
    const EventLevelData* island = MajorFestivalsChapterModel::CurrentLevelData();
    if (!MajorFestivalsModel::MayBeOn() || !island) return {};
    return FindOrAddOffers(island->productList, MajorFestivalsChapterModel::ServerRecordShop());
}

void ShopUIModel::ClearMajorFestivalsShop(int32_t island)
{
    const EventLevelData* row = TableDataMgr::GetSingleEventLevelData(island);
    if (!row) return;
    for (int32_t id : row->productList) S().commonShopDic.Remove(id);
}

int32_t ShopUIModel::GetEggShopCanClickCount() { return CountNew(EggShopList()); }
int32_t ShopUIModel::GetBuildingShopCanClickCount() { return CountNew(BuildingShopList()); }

void ShopUIModel::RequestServerChangeShopItemState(CommonShopGameData& item)
{
    item.state = ShopItemState::Unlocked;
    Shop_event event;
    event.set_operate(SHOP_DISPLAY);
    event.set_type(ShopOf(item).type);
    *event.add_object_list()->mutable_item_data() = ShopMessages::CovertCommonShopData(item);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_ACT_SHOP, &event);
    Event_RefreshRedPoint().Raise();
}

// ---- buying

// Asks the server before anything is delivered. The server does not know what lies on the festival's land, so goods
// that it refuses afterwards could not be taken back.
static void RequestFestivalGoods(const ShopUIModel::Offer& offer, const std::function<void()>& sold)
{
    if (!ComUtil::JugeDirectModificationEnough(offer->Currency(), offer->Price())) return;
    Event_buy_shop_product_event event;
    event.set_id(uint32_t(offer->ShopID()));
    event.mutable_item()->set_id(uint32_t(offer->Currency()));
    event.mutable_item()->set_count(uint32_t(offer->Price()));
    auto answered = [offer, sold](const Large_festival_event_common_response&, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        AnalyticsModel::UserDefineEvent(SelfEvent::LEVEL_SHOP_BUY_COUNT);
        MajorFestivalsChapterModel::CountPurchase(offer->ShopID());
        offer->buyCount++;
        ShopUIModel::Event_RefreshPrice().Raise();
        if (!InFestival()) return;  // DeliverFestivalGoods runs when the player is back on the festival's island
        ShopUIModel::DeliverFestivalGoods();
        sold();
    };
    S().buyingActivityShop.Send(&S(), NetAPIDef::eCTS_EVENT_BUY_SHOP_PRODUCT, &event,
                                {offer->Currency(), offer->Price()}, answered);
}

bool ShopUIModel::IsBuyingActivityShop() { return S().buyingActivityShop.IsUnderWay(); }

bool ShopUIModel::IsOpeningEnsureUI() { return S().isOpeningEnsureUI; }
void ShopUIModel::SetIsOpeningEnsureUI(bool isOpening) { S().isOpeningEnsureUI = isOpening; }

// Also delivers goods whose answer was lost, and those that were lost because the game ended before the land was saved.
void ShopUIModel::DeliverFestivalGoods()
{
    bool isAny = false;
    for (int32_t id : MajorFestivalsChapterModel::GoodsToCome()) {
        const ShopData* row = TableDataMgr::GetSingleShopData(id);
        if (!row || !IncreaseReward(CommonShopGameData(row).PlacedObject(), row->currency, 0)) continue;
        MajorFestivalsChapterModel::NoteArrival(id);
        isAny = true;
    }
    if (isAny) LandKeeper::Save();
}

bool ShopUIModel::BuyGoods(CommonShopGameData& item, const std::function<void()>& soldLater)
{
    // A panel may still show goods from before the last login, with an old price.
    const Offer* now = (item.BuildTableData() ? S().buildingShopDic : S().commonShopDic).Find(item.ShopID());
    if (!now || now->get() != &item || item.state != ShopItemState::Unlocked) return false;
    if (InFestival()) {
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_CLICK_SHOP_BUY, Format("{0}", item.ShopID()));
        RequestFestivalGoods(*now, soldLater);
        return false;
    }
    Goods bought = IncreaseReward(item.PlacedObject(), item.Currency(), item.Price(), item.BuildTableData());
    if (!bought) return false;
    const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(item.PlacedObject());
    // The handbook lists eggs among the dragons, but eggs do not move freely.
    bool isEgg = row && Handbook(row->illustration) == Handbook::Monster && !row->detachGrid;
    if (isEgg) Deeds::Tell({Deed::EggBought, row->id});

    Shop shop = ShopOf(item);
    int32_t named = item.BuildTableData() ? item.ShopID() : bought.object->Id();
    AnalyticsModel::UserDefineEvent(shop.countEvent);
    if (shop.itemEvent) AnalyticsModel::UserDefineEvent(*shop.itemEvent, Format("{0}", named));
    UpdateBuyCounts(item);
    ReportPurchase(ShopMessages::CovertCommonShopData(item), shop.type, bought);
    Event_RefreshPrice().Raise();
    return true;
}

void ShopUIModel::ReportPurchase(const Shop_item_data& item, Shop_type shop, const Goods& bought)
{
    Shop_event event;
    event.set_operate(SHOP_BUY);
    event.set_type(shop);
    // Of the goods of the day, those that stand on no cell count as floating, too.
    bool isFloating = bought.storage == ButItemStorageType::TrophyBall ||
                      (shop == TIMED_SHOP && bought.storage == ButItemStorageType::Floating);
    *event.add_object_list() = DataConvert::GetBoughtObjectData(*bought.object, bought.cell, isFloating);
    *event.mutable_data() = item;
    if (shop == LEVEL_SHOP) event.set_level_index(uint32_t(MapMgr::CurrentChapterIndex()));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_ACT_SHOP, &event);
}
