#include "game/features/shop/PaidShop.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AttributionModel.h"
#include "game/core/Debug.h"
#include "game/features/mail/MailModel.h"
#include "game/features/shop/MonthlyRewardActivationUICtrl.h"
#include "game/map/MapMgr.h"
#include "game/native/ZendraGameCallNative.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PlayerModel.h"
#include "game/storage/AccountData.h"
#include "game/storage/LocalCache.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using PaidGoods = PaidShop::PaidGoods;

namespace {

constexpr int32_t gemsComeByMailText = 23800026;

struct State {
    Dict<int32_t, PaidGoods> paidGoodsDic;
};
PerGame<State> S;

void InitializeTableData()
{
    S().paidGoodsDic.Clear();
    for (const PurchaseData* row : TableDataMgr::GetAllPurchaseDatas()) {
        S().paidGoodsDic[row->id] = std::make_shared<PaidGoodsItemData>(PaidGoodsItemData{row});
    }
}

void Restore(int32_t id, int32_t purchases)
{
    if (PaidGoods* goods = S().paidGoodsDic.Find(id)) (*goods)->currentPurchases = purchases;
}

void OpenLand(const PurchaseData& row)
{
    PlayerModel::ChangePlayerData(PlayerDataType::VIPScore, row.vipExp);
    MapMgr::UnlockHighEndArea(row.unlock);
    if (UIMgr::IsOpen(UIDef::AdvancedAreaUnlockTipUI)) UIMgr::HideUI(UIDef::AdvancedAreaUnlockTipUI);
}

void Give(int32_t productId)
{
    const PaidGoods* found = S().paidGoodsDic.Find(productId);
    if (!found) return Debug::LogErrorFormat("未知的内购商品ID : {0}", productId);
    PaidGoods goods = *found;
    const PurchaseData& row = *goods->tableData;
    if (row.vipExp > 0) PlayerModel::ChangePlayerData(PlayerDataType::VIPScore, row.vipExp);
    std::vector<CommonRewardData> rewards;
    for (const Item& item : ItemsOf(row.reward)) rewards.emplace_back(item.id, item.count);
    rewards.emplace_back(DirectModificationDataID::Gem, row.diamondCount);
    goods->currentPurchases++;
    ComUtil::AddPlayerData(rewards, {.isShown = true, .isPaid = true});
    PaidShop::Event_BuyPaidGoodsSucceed().Raise(*goods);
}

}  // namespace

bool PaidGoodsItemData::IsSoldOut() const
{
    return tableData->limitBuyCount > 0 && currentPurchases >= tableData->limitBuyCount;
}

std::vector<PaidGoods> PaidShop::PaidGoodsList()
{
    std::vector<PaidGoods> list;
    for (const auto& [id, goods] : S().paidGoodsDic) {
        if (goods->tableData->type != PurchaseData::ShopItemType_UnlockTerrain && !goods->IsSoldOut())
            list.push_back(goods);
    }
    return list;
}

void PaidShop::Deliver(int32_t productId)
{
    const PurchaseData* row = TableDataMgr::GetSinglePurchaseData(productId);
    if (!row) return Debug::LogErrorFormat("未知的内购商品ID : {0}", productId);
    UserAccount().MothlyRecharge += row->priceCN;
    if (row->unlock > 0) {
        OpenLand(*row);
    } else {
        if (row->type == PurchaseData::ShopItemType_MonthCard) {
            AnimMgr::PlayThirdLevelTip(gemsComeByMailText);
            MailModel::RequestMailList();
            CommonObjectMgr::AddUIToList(UIDef::MonthlyRewardActivationUI,
                                         [row] { MonthlyRewardActivationUICtrl::Open(row->productIcon); });
        }
        Give(productId);
    }
    AttributionModel::SendPurchase(AttributionEvent::Purchased, float(row->priceCN));
    if (const ProductIdData* product = TableDataMgr::GetSingleProductIdData(row->productId)) {
        ZendraGameCallNative::EventPurchase(*product, "Normal", true);
    }
}

// ---- loading and saving

void PaidShop::LoadPaidShopData(const GameProto::Shop_list_data* serverData)
{
    InitializeTableData();
    if (!serverData) return;
    for (const auto& item : serverData->shop_item()) Restore(int32_t(item.id()), int32_t(item.buy_count()));
}

void PaidShop::LoadPaidShopDataFromCache()
{
    InitializeTableData();
    for (auto row : LocalCache::LoadTable("paid_shop_data")) Restore(row["id"].Int(), row["buy_count"].Int());
}

void PaidShop::SavePaidShopData()
{
    LocalCache::Store().Run("DELETE FROM paid_shop_data");
    for (const auto& [id, goods] : S().paidGoodsDic) {
        LocalCache::Store().Run("INSERT INTO paid_shop_data VALUES (?, ?)", id, goods->currentPurchases);
    }
}
