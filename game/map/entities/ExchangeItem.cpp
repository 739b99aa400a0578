#include "game/map/entities/ExchangeItem.h"

#include <network.pb.h>

#include "engine/core/Text.h"
#include "game/core/TimerMgr.h"
#include "game/core/TimeUtil.h"
#include "game/features/tutorial/GuideLogUpLoad.h"
#include "game/map/entities/MapObject.h"
#include "game/map/MapMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"

FIELDS(ExchangeItem, Component, interactingIcon, completedIcon, remainTimeText)

void ExchangeItem::OnTake()
{
    deleteTimer = 0;
    interactingIcon->SetActive(true);
    completedIcon->SetActive(false);
}

void ExchangeItem::InitializeExchangeActivityItem()
{
    // What ended while the player was away goes as soon as its island stands.
    int32_t left = node->Get<MapObject>()->deleteTimeStamp - TimerMgr::GetSeconds();
    if (TimerMgr::IsTimerOpen(deleteTimer)) TimerMgr::CloseOneTimer(deleteTimer);
    deleteTimer = TimerMgr::OpenOneTimerWithSecond(left > 0 ? float(left) : 0.01f,
                                                   Alive(this, [this] { RequestServer_RemoveExchangeActivityItem(); }));
    // pending: ExchangeActivityModel::GetExchangeActivityData()
}

void ExchangeItem::LateUpdate()
{
    int32_t left = TimerMgr::IsTimerOpen(deleteTimer) ? TimerMgr::GetRemainTimeToInt(deleteTimer) : 0;
    remainTimeText->SetText(TimeUtil::ConvertSecondsToDateTimeString(left, true));
}

// The server hears of it whatever the player is doing.
void ExchangeItem::RequestServer_RemoveExchangeActivityItem()
{
    auto& object = *node->Get<MapObject>();
    GameProto::Update_object_event event;
    event.set_type(GameProto::OBJECT_ACT_TYPE_DELETE);
    GameProto::Coord_data& cell = *event.add_remove_coord();
    cell.mutable_coord()->set_x(uint32_t(object.StaticPos().x));
    cell.mutable_coord()->set_y(uint32_t(object.StaticPos().y));
    cell.set_id(uint32_t(object.Id()));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_UPDATE_OBJECT, &event);
    MapMgr::RemoveMapObjectEntity(object);
    GuideLogUpLoad::GuideLogMapObjectEvent(GuideLog_MapObjectType::Delete, engine::ToText(object.Id()));
}
