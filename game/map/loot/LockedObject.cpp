#include "game/map/loot/LockedObject.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/loot/NotEnoughDiamondBuyTreasureChestUI.h"
#include "game/map/records/DataConvert.h"
#include "game/map/saves/CellRows.h"
#include "game/map/widgets/ClickToCollectTip.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/purse/ComUtil.h"
#include "game/purse/CurrencyNotEnoughUI.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"

bool LockedObject::CanPay(int32_t price)
{
    if (PlayerData::CurrentGem() >= price) return true;
    CurrencyNotEnoughUI::Open(DirectModificationDataID::Gem);
    return false;
}

void LockedObject::Open(MapObject& object)
{
    object.mapObjectStatus = MAP_OBJECT_STATUS::Normal;
    CellRows::UpdateMapObjectTable(object.StaticPos(), &object);
    VFXMgr::PlayMapChestUnlockedVFX(object);
    object.animation.Breathe();
}

bool LockedObject::Unlock(MapObject& object, int32_t price, int32_t actType)
{
    if (!CanPay(price)) return false;
    Open(object);
    if (InFestival()) PlayerModel::ChangePlayerDataSendServer(GameProto::MATERIAL_DIAMOND, actType, -price);
    if (!OnIsland()) return true;  // objects in chapters are never locked
    PlayerModel::ChangePlayerData(PlayerDataType::CurrentGem, -price);
    GameProto::Unlock_object_event event;
    *event.mutable_coord() = DataConvert::GetCoord(object.StaticPos());
    event.mutable_material()->set_count(-price);
    event.mutable_material()->set_data_type(GameProto::MATERIAL_DIAMOND);
    event.mutable_material()->set_act_type(GameProto::AFFECT_MATERIAL_TYPE(actType));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UNLOCK_PAY_BOX, &event);
    return true;
}

void LockedObject::OfferTreasure(MapObject& chest)
{
    const TapEventData* row = chest.tap.Row();
    if (!row || row->needDiamond < 1) return;
    AnimMgr::PlayClickAnimation(chest.EntityNode());
    auto buy = Alive(&chest, [&chest, price = row->needDiamond] {
        if (!Unlock(chest, price, GameProto::ECMT_BUY_DRAGON_BOX)) return;
        Debug::Log("Plunder", "宝箱被解锁了");
        chest.tip.Show(L10NMgr::GetText(Words::TapMe), SenceTipEnum::TextAndIcon);
        if (OnIsland()) return AnalyticsModel::BuyPayTreasureChest(chest.ObjectType(), chest.Id());
        AnalyticsModel::UserDefineEvent(SelfEvent::GENERAL_ACTIVITY_CLICK_BUY_ACTIVITY_BOX, chest.Id());
    });
    NotEnoughDiamondBuyTreasureChestUI::Open(*row, buy);
}
