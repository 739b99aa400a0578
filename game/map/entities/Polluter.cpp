#include "game/map/entities/Polluter.h"

#include "engine/core/Time.h"
#include "game/map/entities/MapObject.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

static constexpr float Pollute_Distance = 1;

const EnemyData* Polluter::Row() const
{
    return object.IsZombies() ? TableDataMgr::GetSingleEnemyData(object.Id()) : nullptr;
}

float Polluter::Progress() const
{
    const EnemyData* row = Row();
    return row && row->polluteTime > 0 ? polluteTimer / float(row->polluteTime) : 0;
}

// ---- its states

void Polluter::MoveToPolluteStatusEnter() { object.walk.targetObject->polluteTarget.IncreasePolluter(object); }

void Polluter::MoveToPolluteStatusUpdate()
{
    if (!object.walk.targetObject) return object.SwitchStatus(StatusName::Idle);
    if (object.walk.CalculateDistance() > Pollute_Distance) return object.walk.Move();
    object.SwitchStatus(StatusName::Polluting);
}

void Polluter::MoveToPolluteStatusQuit()
{
    if (object.walk.targetObject) object.walk.targetObject->polluteTarget.RemovePolluter(object);
}

void Polluter::PolluteStatusEnter()
{
    polluteTimer = 0;
    object.walk.targetObject->polluteTarget.BePollute(object);
    VFXMgr::PlayPollutionVFX(*object.walk.targetObject);
    object.animation.PlayCollectAnimation();
}

void Polluter::PolluteStatusUpdate()
{
    const EnemyData* row = Row();
    if (!object.walk.targetObject || !row) return object.SwitchStatus(StatusName::Idle);
    polluteTimer += engine::Time::Delta();
    if (polluteTimer > float(row->polluteTime))
        object.walk.targetObject->polluteTarget.BecomesDeathTrap(row->deadLandID);
}

void Polluter::PolluteStatusQuit()
{
    object.animation.EndCollectAnimation();
    if (!object.walk.targetObject) return;
    MapObject& target = *object.walk.targetObject;
    target.polluteTarget.RemovePolluter(object);
    if (target.CurrentItemStatus() != ItemStatus::BePollute) VFXMgr::RemovePollutionVFX(target);
}
