#include "game/map/entities/Status.h"

#include "engine/scene/Node.h"
#include "game/map/entities/Builder.h"
#include "game/map/entities/MapObject.h"
#include "game/map/tiles/MapLayers.h"

namespace {

constexpr Status::Step nothing = [](MapObject&) {};

void IdlePose(MapObject& object) { object.animation.PlayIdleAnimation(); }

void IdleEnter(MapObject& object)
{
    object.ai.ResetIdleTimer();
    object.walk.targetObject = {};
    object.walk.isDoubleClick = false;
    object.walk.driftTime = 0;
    if (object.IsMonster()) object.isPlayerOperate = false;
    IdlePose(object);
}

// In the player's hand.
void Take(MapObject& object)
{
    object.walk.targetObject = {};
    if (object.IsMonster()) object.isPlayerOperate = true;
}

void SelectEnter(MapObject& object)
{
    Take(object);
    object.harvester.UnloadingCollectObject(object.node->WorldPosition());
    IdlePose(object);
}

void DragEnter(MapObject& object)
{
    Take(object);
    object.MapObejctTimeout(false);
    object.foundation.ClearBuilder();
    object.harvest.CollectInterrupt(false);
    if (!object.IsGroundObject()) return;
    object.animation.Lift();
    // Before everything that stands on cells.
    MapLayers::Get().entityRenderer->ReOrder({-1, -1}, object.node);
}

void DragQuit(MapObject& object)
{
    object.MapObejctTimeRecovery(false);
    if (!object.IsGroundObject()) return;
    object.animation.PutDown();
    MapLayers::Get().entityRenderer->ReOrder(object.CenterPos(), object.node);
}

void IdleUpdate(MapObject& object)
{
    if (object.Id() == MapObject::OBJECT_ID_RAIN_CLOUD) return object.walk.Drift();
    object.ai.IdleStatusUpdate();
}

void WanderUpdate(MapObject& object)
{
    if (object.walk.HasArrived()) return object.SwitchStatus(StatusName::Idle);
    object.walk.Wander();
}

// In the order of StatusName. Those without steps get them with the work that they belong to.
constexpr Status statuses[] = {
    {IdleEnter, IdleUpdate},
    {},  // pending: MapObject::MoveToAttackStatusEnter()
    {},  // pending: MapObject::AttackFrontStatusEnter()
    {},  // pending: MapObject::AttackAnimationStatusEnter()
    {},  // pending: MapObject::ShootWaitStatusEnter()
    {},  // pending: MapObject::AttackRearStatusEnter()
    {},  // pending: MapObject::MoveToPolluteStatusEnter()
    {},  // pending: MapObject::PolluteStatusEnter()
    {[](MapObject& object) { object.harvester.MoveToCollectStatusEnter(); },
     [](MapObject& object) { object.harvester.MoveToCollectStatusUpdate(); },
     [](MapObject& object) { object.harvester.MoveToCollectStatusQuit(); }},
    {[](MapObject& object) { object.harvester.CollectingStatusEnter(); }, nothing,
     [](MapObject& object) { object.harvester.CollectingStatusQuit(); }},
    {SelectEnter},
    {DragEnter, nothing, DragQuit},
    {Builder::MoveToBuildStatusEnter, Builder::MoveToBuildStatusUpdate, Builder::MoveToBuildStatusQuit},
    {Builder::BuildStatusEnter, nothing, Builder::BuildStatusQuit},
    {[](MapObject& object) { object.sleeper.MoveToSleepStatusEnter(); },
     [](MapObject& object) { object.sleeper.MoveToSleepStatusUpdate(); },
     [](MapObject& object) { object.sleeper.MoveToSleepStatusQuit(); }},
    {[](MapObject& object) { object.sleeper.EnterHomeAnimationStatusEnter(); }, nothing,
     [](MapObject& object) { object.sleeper.EnterHomeAnimationStatusQuit(); }},
    {[](MapObject& object) { object.sleeper.SleepingStatusEnter(); }, nothing,
     [](MapObject& object) { object.sleeper.SleepingStatusQuit(); }},
    {[](MapObject& object) { object.sleeper.QuitHomeAnimationStatusEnter(); }, nothing,
     [](MapObject& object) { object.sleeper.QuitHomeAnimationStatusQuit(); }},
    {IdlePose, WanderUpdate},
    {nothing, [](MapObject& object) { object.harvester.TransportStatusUpdate(); }},
    {},  // a merge has the object
    {IdlePose},
    {[](MapObject& object) { object.body.DeadAnimationStatusEnter(); }},
    {[](MapObject& object) { object.body.DeadStatusEnter(); }},
};
static_assert(std::size(statuses) == size_t(StatusName::DeadStatus) + 1);

}  // namespace

const Status& Status::Of(StatusName name) { return statuses[size_t(name)]; }
