#include "game/features/shop/LimitShop.h"

#include <network.pb.h>

#include "engine/core/Log.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/RandomMgr.h"
#include "game/core/TimerMgr.h"
#include "game/core/TimeUtil.h"
#include "game/features/handbook/HandbookModel.h"
#include "game/features/shop/ShopMessages.h"
#include "game/features/shop/ShopUIModel.h"
#include "game/map/entities/MapObject.h"
#include "game/storage/AccountData.h"
#include "game/storage/LocalCache.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

constexpr int32_t soldOutForGift = 3;

struct State {
    Dict<int32_t, LimitShopData> limitDataDic;
};
PerGame<State> S;

int64_t TimeLeft() { return S().limitDataDic.begin()->second.EndTime() - TimerMgr::GetSeconds(); }

// These numbers tell the statistics what the game was doing when it found an error.
constexpr int32_t whileBuying = 105, whileLoading = 116, whileReadingCache = 953, whileRenewing = 1036,
                  whileChangingState = 1235;

// Goods that are already on another place would be an error in the data: they are reported and left out.
bool Add(LimitShopData goods, int32_t when)
{
    Dict<int32_t, LimitShopData>& all = S().limitDataDic;
    if (all.Contains(goods.id)) {
        std::string error = Format("ShopUIModel  {0}行异常: 显示商店出现了第五个物品", when);
        AnalyticsModel::DownLoadEvent("客户端查错", error);
        return false;
    }
    all[goods.id] = std::move(goods);
    return true;
}

void ReportIfTooManyGoods(int32_t when)
{
    if (S().limitDataDic.Size() <= size_t(LimitShop::LAST_POSITION)) return;
    std::string error = Format("DataConvert  {0}行异常: 更新限时商店时出现第五个订单", when);
    AnalyticsModel::DownLoadEvent("客户端查错", error);
}

std::vector<const TimedShopData*> Candidates(int32_t position)
{
    int32_t stars = PlayerData::TaskStar();
    std::vector<const TimedShopData*> rows;
    for (const TimedShopData* row : TableDataMgr::GetAllTimedShopDatas()) {
        bool fitsStars = stars >= row->startStars && (row->endStars == 0 || stars <= row->endStars);
        if (row->pos == position && fitsStars && HandbookModel::IsKnown(row->needItemIndex)) rows.push_back(row);
    }
    return rows;
}

// Unlocks the gift on the fourth place once the player has bought up the other three.
void UnlockEarnedGift()
{
    if (LimitShop::GetSoldOutCount() < soldOutForGift) return;
    const auto& all = S().limitDataDic;
    auto gift = std::ranges::find(all, ShopItemState::Locked, [](const auto& entry) { return entry.second.state; });
    if (gift != all.end()) LimitShop::ChangeLimitItemState(gift->first, ShopItemState::UnlockButNotClick);
}

}  // namespace

const Dict<int32_t, LimitShopData>& LimitShop::LimitDataDic() { return S().limitDataDic; }

// ---- the goods of the day

std::optional<LimitShopData> LimitShop::ReturnLimitShopData(int32_t position)
{
    std::vector<const TimedShopData*> candidates = Candidates(position);
    int32_t whole = 0;
    for (const TimedShopData* row : candidates) whole += row->weight;
    if (whole <= 0) {
        Debug::LogError("生成数据出错， 检查限时商店表");
        return {};
    }
    // This number is divided among the candidates by weight. It is 10 % above the highest draw, because each share is
    // rounded down and the sum must still reach every draw.
    constexpr int32_t shares = 11000;
    SimpleRandom& random = RandomMgr::Random();
    auto draw = int32_t(random.Next(RandomMgr::MAX_VALUE));
    int32_t reached = 0;
    const TimedShopData& row = **std::ranges::find_if(candidates, [&](const TimedShopData* one) {
        reached += one->weight * shares / whole;
        return reached >= draw;
    });
    LimitShopData goods{.id = row.id, .pos = position};
    goods.totalCount =
        row.buyCount.size() < 2 ? 1 : int32_t(random.Next(uint32_t(row.buyCount[0]), uint32_t(row.buyCount[1])));
    const MapObjectData* object = row.items.GetRandOutputResult(GameProto::RANDOM_ACTION_LIMIT_TIME_SHOP);
    if (!object) return {};
    goods.buildingID = object->id;
    goods.state = position == LAST_POSITION ? ShopItemState::Locked : ShopItemState::Unlocked;
    goods.SetEndTime(TimerMgr::GetTime(TimeUtil::GetTodayEndTime()));
    return goods;
}

void LimitShop::GenerateNewLimitShopData()
{
    S().limitDataDic.Clear();
    for (int32_t position = FIRST_POSITION; position <= LAST_POSITION; position++) {
        if (auto goods = ReturnLimitShopData(position)) Add(std::move(*goods), whileRenewing);
    }
    ShopMessages::CreateLmitShopSendData(S().limitDataDic);
    ShopUIModel::Event_RefreshPrice().Raise();
}

void LimitShop::ReplaceExpired()
{
    // An update may have removed the table row of these goods, which then have no price.
    auto isGone = [](const auto& entry) { return !TableDataMgr::GetSingleTimedShopData(entry.first); };
    const auto& goods = S().limitDataDic;
    if (goods.Empty() || TimeLeft() < 0 || std::ranges::any_of(goods, isGone)) GenerateNewLimitShopData();
}

std::string LimitShop::GetLimitShopTime()
{
    // The shop is empty when no goods fit the player. ReplaceExpired would then search again in every frame.
    if (!S().limitDataDic.Empty()) ReplaceExpired();
    if (S().limitDataDic.Empty()) return "00:00:00";
    return TimeUtil::ConvertSecondsToDateTimeString(int32_t(std::max<int64_t>(TimeLeft(), 0)));
}

// ---- buying

bool LimitShop::BuyGoods(const LimitShopData& shown)
{
    // A shop that has been open for long may still show yesterday's goods.
    LimitShopData* goods = S().limitDataDic.Find(shown.id);
    if (!goods || goods->dateTime != shown.dateTime || goods->buildingID != shown.buildingID) return false;
    if (goods->state != ShopItemState::Unlocked || goods->CurrentCount() < 1) return false;
    ShopDelivery::Goods bought = ShopDelivery::IncreaseReward(goods->buildingID, goods->Currency(), goods->Price());
    if (!bought) return false;

    std::string objectId = Format("{0}", bought.object->Id());
    UpdateLimitBuyCount(*goods);
    ReportIfTooManyGoods(whileBuying);
    ShopUIModel::ReportPurchase(ShopMessages::CovertLimitShopData(*goods), GameProto::TIMED_SHOP, bought);
    AnalyticsModel::UserDefineEvent(SelfEvent::LIMIT_SHOP_BUY_COUNT);
    AnalyticsModel::UserDefineEvent(
        goods->Price() == 0 ? SelfEvent::LIMIT_SHOP_GET_FREE_ITEM : SelfEvent::LIMIT_SHOP_BUY_ITEM, objectId);
    UnlockEarnedGift();
    ShopUIModel::Event_RefreshPrice().Raise();
    return true;
}

void LimitShop::UpdateLimitBuyCount(LimitShopData& goods)
{
    goods.buyCount++;
    if (goods.CurrentCount() > 0) return;
    goods.state = ShopItemState::SoldOut;
    Event_PlaySoldoutAnim().Raise(goods.pos);
}

void LimitShop::ChangeLimitItemState(int32_t id, ShopItemState state)
{
    LimitShopData* goods = S().limitDataDic.Find(id);
    if (!goods) return;
    goods->state = state;
    bool isOffered = state == ShopItemState::Unlocked;
    ReportIfTooManyGoods(whileChangingState);
    ShopMessages::RequesetChangeLimitshopData(isOffered ? GameProto::SHOP_DISPLAY : GameProto::SHOP_UNLOCK, *goods);
    ShopUIModel::Event_RefreshPrice().Raise();
    if (LocalCache::HasStore()) engine::Guard("the goods of the day", SaveLimitShop);
}

int32_t LimitShop::GetSoldOutCount()
{
    // A place for which there are no goods today is not in the list.
    int32_t count = std::max(LAST_POSITION - int32_t(S().limitDataDic.Size()), 0);
    for (const auto& [id, goods] : S().limitDataDic) count += goods.CurrentCount() == 0;
    return count;
}

// ---- loading and saving

void LimitShop::LoadLimitShop(const GameProto::Shop_list_data* serverData)
{
    S().limitDataDic.Clear();
    if (serverData) {
        for (const auto& item : serverData->shop_item()) {
            const TimedShopData* row = TableDataMgr::GetSingleTimedShopData(int32_t(item.id()));
            Add(ShopMessages::CovertLimitShopServerData(item, row ? row->pos : 0), whileLoading);
        }
    }
    ReplaceExpired();
    UnlockEarnedGift();
}

void LimitShop::InitializeLimitShopFromCache()
{
    S().limitDataDic.Clear();
    for (auto row : LocalCache::LoadTable("limit_shop_data")) {
        if (row["user_id"].Int() != UserAccount().userID) continue;
        Add({.id = row["id"].Int(),
             .buildingID = row["building_id"].Int(),
             .pos = row["index"].Int(),
             .buyCount = row["count"].Int(),
             .dateTime = row["datetime"].Text(),
             .state = ShopItemState(row["state"].Int()),
             .totalCount = row["totalCount"].Int()},
            whileReadingCache);
    }
    ReplaceExpired();
    UnlockEarnedGift();
}

void LimitShop::SaveLimitShop()
{
    for (const auto& [id, goods] : S().limitDataDic) {
        LocalCache::Store().Run("REPLACE INTO limit_shop_data VALUES (?, ?, ?, ?, ?, ?, ?, ?)", goods.pos,
                                UserAccount().userID, id, goods.buildingID, goods.buyCount, goods.dateTime, goods.state,
                                goods.totalCount);
    }
}
