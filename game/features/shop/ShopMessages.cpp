#include "game/features/shop/ShopMessages.h"

#include <network.pb.h>

#include "game/features/shop/LimitShopData.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"

using GameProto::Shop_event;
using GameProto::Shop_item_data;
using GameProto::Shop_operate;

static Shop_event TimedShopEvent(Shop_operate operate)
{
    Shop_event event;
    event.set_operate(operate);
    event.set_type(GameProto::TIMED_SHOP);
    return event;
}

Shop_item_data ShopMessages::CovertCommonShopData(const CommonShopGameData& shopData)
{
    Shop_item_data data;
    data.set_id(DataConvert::UnsignedOrThrow(shopData.ShopID()));
    data.set_buy_count(DataConvert::UnsignedOrThrow(shopData.buyCount));
    data.set_state(GameProto::ITEM_STATE_DISPLAY);
    data.set_object_id(DataConvert::UnsignedOrThrow(shopData.PlacedObject()));
    return data;
}

Shop_item_data ShopMessages::CovertLimitShopData(const LimitShopData& shopData)
{
    Shop_item_data data;
    data.set_id(DataConvert::UnsignedOrThrow(shopData.id));
    data.set_buy_count(DataConvert::UnsignedOrThrow(shopData.buyCount));
    data.set_state(GameProto::Shop_item_state(shopData.state));
    data.set_limit_count(DataConvert::UnsignedOrThrow(shopData.totalCount));
    data.set_limit_time(uint64_t(shopData.EndTime()));
    data.set_object_id(DataConvert::UnsignedOrThrow(shopData.buildingID));
    return data;
}

LimitShopData ShopMessages::CovertLimitShopServerData(const Shop_item_data& data, int32_t pos)
{
    LimitShopData shopData;
    shopData.id = int32_t(data.id());
    shopData.buildingID = int32_t(data.object_id());
    shopData.pos = pos;
    shopData.buyCount = int32_t(data.buy_count());
    shopData.SetEndTime(int64_t(data.limit_time()));
    if (GameProto::Shop_item_state_IsValid(data.state())) shopData.state = ShopItemState(data.state());
    shopData.totalCount = int32_t(data.limit_count());
    if (data.limit_count() == data.buy_count()) shopData.state = ShopItemState::SoldOut;
    return shopData;
}

// For this message, the server expects the goods in the object list.
void ShopMessages::RequesetChangeLimitshopData(Shop_operate operate, const LimitShopData& shopData)
{
    Shop_event event = TimedShopEvent(operate);
    *event.add_object_list()->mutable_item_data() = CovertLimitShopData(shopData);
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_ACT_SHOP, &event);
}

void ShopMessages::CreateLmitShopSendData(const engine::Dict<int32_t, LimitShopData>& limitDataDic)
{
    Shop_event event = TimedShopEvent(GameProto::SHOP_CREATE_LIMIT);
    for (const auto& [id, shopData] : limitDataDic) {
        *event.add_object_list()->mutable_item_data() = CovertLimitShopData(shopData);
    }
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_ACT_SHOP, &event);
}
