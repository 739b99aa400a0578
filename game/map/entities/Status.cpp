#include "game/map/entities/Status.h"

#include "engine/scene/Node.h"
#include "game/core/Debug.h"
#include "game/map/entities/Builder.h"
#include "game/map/entities/MapObject.h"
#include "game/map/tiles/MapLayers.h"

namespace {

constexpr Status::Step nothing = [](MapObject&) {};

// Calls a step of one of the object's parts: Of<&MapObject::body, &Body::DeadStatusEnter>
template <auto job, auto step>
constexpr Status::Step Of = [](MapObject& object) { (object.*job.*step)(); };

template <auto step>
constexpr Status::Step Fight = Of<&MapObject::fighter, step>;
template <auto step>
constexpr Status::Step Pollute = Of<&MapObject::polluter, step>;
template <auto step>
constexpr Status::Step Harvest = Of<&MapObject::harvester, step>;
template <auto step>
constexpr Status::Step Sleep = Of<&MapObject::sleeper, step>;

bool IsRainCloud(const MapObject& object) { return object.Id() == MapObject::OBJECT_ID_RAIN_CLOUD; }

void IdlePose(MapObject& object) { object.animation.PlayIdleAnimation(); }

void IdleEnter(MapObject& object)
{
    object.ai.ResetIdleTimer();
    object.walk.targetObject = {};
    object.walk.isDoubleClick = false;
    object.walk.driftTime = 0;
    if (IsRainCloud(object)) Debug::Log("OPOPPO");
    if (object.IsMonster()) object.isPlayerOperate = false;
    IdlePose(object);
}

// The player has selected the object or begun to drag it.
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
    // The dragged object is drawn in front of all others on cells.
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
    if (IsRainCloud(object)) return object.walk.Drift();
    object.ai.IdleStatusUpdate();
}

void IdleQuit(MapObject& object)
{
    if (IsRainCloud(object)) Debug::Log("OPOPPO1");
}

void WanderUpdate(MapObject& object)
{
    if (object.walk.HasArrived()) return object.SwitchStatus(StatusName::Idle);
    object.walk.Wander();
}

// In the order of StatusName.
constexpr Status statuses[] = {
    {IdleEnter, IdleUpdate, IdleQuit},
    {Fight<&Fighter::MoveToAttackStatusEnter>, Fight<&Fighter::MoveToAttackStatusUpdate>, Fight<&Fighter::LeaveTarget>},
    {Fight<&Fighter::AttackFrontStatusEnter>, Fight<&Fighter::AttackFrontStatusUpdate>, Fight<&Fighter::LeaveTarget>},
    {Fight<&Fighter::AttackAnimationStatusEnter>, nothing, Fight<&Fighter::LeaveTarget>},
    {Fight<&Fighter::ShootWaitStatusEnter>, Fight<&Fighter::ShootWaitStatusUpdate>, Fight<&Fighter::LeaveTarget>},
    {Fight<&Fighter::AttackRearStatusEnter>, Fight<&Fighter::AttackRearStatusUpdate>, Fight<&Fighter::LeaveTarget>},
    {Pollute<&Polluter::MoveToPolluteStatusEnter>, Pollute<&Polluter::MoveToPolluteStatusUpdate>,
     Pollute<&Polluter::MoveToPolluteStatusQuit>},
    {Pollute<&Polluter::PolluteStatusEnter>, Pollute<&Polluter::PolluteStatusUpdate>,
     Pollute<&Polluter::PolluteStatusQuit>},
    {Harvest<&Harvester::MoveToCollectStatusEnter>, Harvest<&Harvester::MoveToCollectStatusUpdate>,
     Harvest<&Harvester::MoveToCollectStatusQuit>},
    {Harvest<&Harvester::CollectingStatusEnter>, nothing, Harvest<&Harvester::CollectingStatusQuit>},
    {SelectEnter},
    {DragEnter, nothing, DragQuit},
    {Builder::MoveToBuildStatusEnter, Builder::MoveToBuildStatusUpdate, Builder::MoveToBuildStatusQuit},
    {Builder::BuildStatusEnter, nothing, Builder::BuildStatusQuit},
    {Sleep<&Sleeper::MoveToSleepStatusEnter>, Sleep<&Sleeper::MoveToSleepStatusUpdate>,
     Sleep<&Sleeper::MoveToSleepStatusQuit>},
    {Sleep<&Sleeper::EnterHomeAnimationStatusEnter>, nothing, Sleep<&Sleeper::EnterHomeAnimationStatusQuit>},
    {Sleep<&Sleeper::SleepingStatusEnter>, nothing, Sleep<&Sleeper::SleepingStatusQuit>},
    {Sleep<&Sleeper::QuitHomeAnimationStatusEnter>, nothing, Sleep<&Sleeper::QuitHomeAnimationStatusQuit>},
    {IdlePose, WanderUpdate},
    {nothing, Harvest<&Harvester::TransportStatusUpdate>},
    {},  // MergeAnimationStatus: the merge or its preview moves the object
    {IdlePose},
    {Of<&MapObject::body, &Body::DeadAnimationStatusEnter>},
    {Of<&MapObject::body, &Body::DeadStatusEnter>},
};
static_assert(std::size(statuses) == size_t(StatusName::DeadStatus) + 1);

}  // namespace

const Status& Status::Of(StatusName name) { return statuses[size_t(name)]; }
