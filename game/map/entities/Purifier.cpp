#include "game/map/entities/Purifier.h"

#include "game/core/Debug.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/LandChanges.h"
#include "game/map/grid/MapPlacing.h"
#include "game/presentation/VFXMgr.h"

bool Purifier::IsPurifier() const { return object.isEntity && object.Id() == MapObject::OBJECT_ID_PURIFIER; }

void Purifier::PurifierStart()
{
    isStarted = true;
    Debug::LogFormat("净化器的倒计时启动 - 还有{0}秒到达战场", object.life.SurvivalTime());
}

void Purifier::PurifierImmediatelyTriggerPurifier()
{
    VFXMgr::PlayPurifierActivatedVFX(object.node->WorldPosition());
    LandChanges::EventStartPurifier(object);
}

void Purifier::ImmediatelyTriggerPurifier()
{
    LandChanges::EventStartPurifier(object);
    MapPlacing::RemoveMapObjectEntity(object);
}
