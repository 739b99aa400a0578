#include "game/map/entities/Status.h"

#include "engine/scene/Node.h"
#include "game/core/Debug.h"
#include "game/map/entities/Builder.h"
#include "game/map/entities/MapObject.h"
#include "game/map/tiles/MapLayers.h"

namespace {

constexpr Status::Step nothing = [](MapObject&) {};

// Calls a step of one of the object's parts: StepOf<&MapObject::body, &Body::DeadStatusEnter>
template <auto part, auto step>
constexpr Status::Step StepOf = [](MapObject& object) { (object.*part.*step)(); };

template <auto step>
constexpr Status::Step Fight = StepOf<&MapObject::fighter, step>;
template <auto step>
constexpr Status::Step Pollute = StepOf<&MapObject::polluter, step>;
template <auto step>
constexpr Status::Step Harvest = StepOf<&MapObject::harvester, step>;
template <auto step>
constexpr Status::Step Sleep = StepOf<&MapObject::sleeper, step>;

// What the log says when a rain cloud begins and stops drifting.
constexpr std::string_view driftBegins = "OPOPPO", driftEnds = "OPOPPO1";

bool IsRainCloud(const MapObject& object) { return object.Id() == MapObject::OBJECT_ID_RAIN_CLOUD; }

void IdlePose(MapObject& object) { object.animation.PlayIdleAnimation(); }

void IdleStatusEnter(MapObject& object)
{
    object.ai.ResetIdleTimer();
    object.walk.targetObject = {};
    object.walk.isDoubleClick = false;
    object.walk.driftTime = 0;
    if (IsRainCloud(object)) Debug::Log(driftBegins);
    if (object.IsMonster()) object.isPlayerOperate = false;
    IdlePose(object);
}

// The player has selected the object or begun to drag it.
void Take(MapObject& object)
{
    object.walk.targetObject = {};
    if (object.IsMonster()) object.isPlayerOperate = true;
}

void SelectStatusEnter(MapObject& object)
{
    Take(object);
    object.harvester.UnloadingCollectObject(object.node->WorldPosition());
    IdlePose(object);
}

void DragStatusEnter(MapObject& object)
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

void DragStatusEnd(MapObject& object)
{
    object.MapObejctTimeRecovery(false);
    if (!object.IsGroundObject()) return;
    object.animation.PutDown();
    MapLayers::Get().entityRenderer->ReOrder(object.CenterPos(), object.node);
}

void IdleStatusUpdate(MapObject& object)
{
    if (IsRainCloud(object)) return object.walk.Drift();
    object.ai.IdleStatusUpdate();
}

void IdleStatusQuit(MapObject& object)
{
    if (IsRainCloud(object)) Debug::Log(driftEnds);
}

void WanderStatusUpdate(MapObject& object)
{
    if (object.walk.HasArrived()) return object.SwitchStatus(StatusName::Idle);
    object.walk.Wander();
}

// In the order of StatusName.
constexpr Status statuses[] = {
    {IdleStatusEnter, IdleStatusUpdate, IdleStatusQuit},
    {Fight<&Fighter::MoveToAttackStatusEnter>, Fight<&Fighter::MoveToAttackStatusUpdate>,
     Fight<&Fighter::LeaveAttackers>},
    {Fight<&Fighter::AttackFrontStatusEnter>, Fight<&Fighter::AttackFrontStatusUpdate>,
     Fight<&Fighter::LeaveAttackers>},
    {Fight<&Fighter::AttackAnimationStatusEnter>, nothing, Fight<&Fighter::LeaveAttackers>},
    {Fight<&Fighter::ShootWaitStatusEnter>, Fight<&Fighter::ShootWaitStatusUpdate>, Fight<&Fighter::LeaveAttackers>},
    {Fight<&Fighter::AttackRearStatusEnter>, Fight<&Fighter::AttackRearStatusUpdate>, Fight<&Fighter::LeaveAttackers>},
    {Pollute<&Polluter::MoveToPolluteStatusEnter>, Pollute<&Polluter::MoveToPolluteStatusUpdate>,
     Pollute<&Polluter::MoveToPolluteStatusQuit>},
    {Pollute<&Polluter::PolluteStatusEnter>, Pollute<&Polluter::PolluteStatusUpdate>,
     Pollute<&Polluter::PolluteStatusQuit>},
    {Harvest<&Harvester::MoveToCollectStatusEnter>, Harvest<&Harvester::MoveToCollectStatusUpdate>,
     Harvest<&Harvester::MoveToCollectStatusQuit>},
    {Harvest<&Harvester::CollectingStatusEnter>, nothing, Harvest<&Harvester::CollectingStatusQuit>},
    {SelectStatusEnter},
    {DragStatusEnter, nothing, DragStatusEnd},
    {Builder::MoveToBuildStatusEnter, Builder::MoveToBuildStatusUpdate, Builder::MoveToBuildStatusQuit},
    {Builder::BuildStatusEnter, nothing, Builder::BuildStatusQuit},
    {Sleep<&Sleeper::MoveToSleepStatusEnter>, Sleep<&Sleeper::MoveToSleepStatusUpdate>,
     Sleep<&Sleeper::MoveToSleepStatusQuit>},
    {Sleep<&Sleeper::EnterHomeAnimationStatusEnter>, nothing, Sleep<&Sleeper::EnterHomeAnimationStatusQuit>},
    {Sleep<&Sleeper::SleepingStatusEnter>, nothing, Sleep<&Sleeper::SleepingStatusQuit>},
    {Sleep<&Sleeper::QuitHomeAnimationStatusEnter>, nothing, Sleep<&Sleeper::QuitHomeAnimationStatusQuit>},
    {IdlePose, WanderStatusUpdate},
    {nothing, Harvest<&Harvester::TransportStatusUpdate>},
    {},  // MergeAnimationStatus: the merge or its preview moves the object
    {IdlePose},
    {StepOf<&MapObject::body, &Body::DeadAnimationStatusEnter>},
    {StepOf<&MapObject::body, &Body::DeadStatusEnter>},
};
static_assert(std::size(statuses) == size_t(StatusName::DeadStatus) + 1);

}  // namespace

const Status& Status::Of(StatusName name) { return statuses[size_t(name)]; }
