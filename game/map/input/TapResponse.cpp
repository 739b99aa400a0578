#include "game/map/input/TapResponse.h"

#include "engine/Names.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MonsterWork.h"
#include "game/map/entities/Speciality.h"
#include "game/map/loot/LockedObject.h"
#include "game/map/widgets/AttackSight.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

// Balls sound like bursting bubbles.
void PlaySound(const MapObject& object)
{
    switch (object.ObjectType()) {
        case MapObject::OBJECT_TYPE_TROPHY_BALL:
        case MapObject::OBJECT_TYPE_BATTER_BALL:
        case MapObject::OBJECT_TYPE_PURIFY_BALL:
            return SoundMgr::PlayClickBubble();
    }
    bool isBall = object.IsSpecialBall() || object.Id() == MapObject::OBJECT_ID_EXCHANGE_ITEM;
    isBall ? SoundMgr::PlayClickBubble() : SoundMgr::PlayClickItem();
}

void Bounce(MapObject& object) { AnimMgr::PlayClickAnimation(object.EntityNode()); }

void ClickSource(MapObject& object)
{
    const TapEventData* row = TableDataMgr::GetSingleTapEventData(object.Id());
    if (!row) return Debug::Log("Plunder", Format("点击事件物品id:{0} 点击事件表中不存在", object.Id()));
    if (object.mapObjectStatus != MAP_OBJECT_STATUS::Lock) return object.tap.ClickOutPut();
    LockedObject::OfferTreasure(object);
}

}  // namespace

void TapResponse::ClickInPeriodTimeLiftUp(MapObject& object)
{
    if (object.currentMergeState == MergeState::MergeAnimation) return;
    if (object.Id() == MapObject::EVENTOBJECT_PORTAL_ID) return Event_PortalBeClick().Raise();
    PlaySound(object);
    if (auto* special = object.node->GetWithin<Speciality>()) return special->Tapped();
    if (object.ObjectType() == MapObject::SleepBuilding_ObjectType) {
        Bounce(object);
        return object.sleepBuilding.ClickSleepBuilding();
    }
    ClickOrdinary(object);
}

void TapResponse::ClickOrdinary(MapObject& object)
{
    object.BasicData().canClick ? ClickSource(object) : Bounce(object);
}

bool TapResponse::CanDoubleClick(const MapObject& object) { return MonsterWork::OrderText(object) != 0; }

void TapResponse::DoubleClick(MapObject& object)
{
    if (!CanDoubleClick(object)) return;
    Debug::Log("触发双击");
    BehaviourOfObjects work = MonsterWork::WorkAt(object);
    if (work == BehaviourOfObjects::Collect) return object.harvest.FindOneMonsterCollect();
    bool isFight = work == BehaviourOfObjects::NormalAttack;
    if (!isFight) VFXMgr::PlayDoubleClickVFX(object);
    if (MonsterWork::CallTo(object) && isFight) AttackSight::Show(object);
}
