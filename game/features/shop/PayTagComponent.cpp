#include "game/features/shop/PayTagComponent.h"

#include "game/features/mail/MailModel.h"
#include "game/features/payments/PurchaseMgr.h"
#include "game/features/shop/PaidGoodsItem.h"
#include "game/features/shop/ShopUIModel.h"

FIELDS(PayTagComponent, Component, wrapContent)

void PayTagComponent::Created()
{
    wrapContent->Event_OnCreateWrapContentItem.Add(this, [this](Node* row) {
        row->Get<PaidGoodsItem>()->Event_OnGoodsButtonClick.Add(
            this, [](const PaidGoodsItemData& data) { PurchaseMgr::StartPurchase(*data.tableData); });
    });
    wrapContent->Rows<PaidGoodsItem>([](PaidGoodsItem& row, int32_t index) {
        auto goods = ShopUIModel::PaidGoodsList();
        if (size_t(index) < goods.size()) row.SetData(goods[size_t(index)]);
    });
    ShopUIModel::Event_BuyPaidGoodsSucceed().Add(this, [this](PaidGoodsItemData&) { RefreshContent(); });
    MailModel::Event_MonthCardDataRefresh().Add(this, &PayTagComponent::RefreshContent);
}

void PayTagComponent::RefreshContent()
{
    if (node->IsActive()) wrapContent->RefreshWrapContent(int32_t(ShopUIModel::PaidGoodsList().size()), false);
}
