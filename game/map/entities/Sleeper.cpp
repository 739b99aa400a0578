#include "game/map/entities/Sleeper.h"

#include "engine/core/Random.h"
#include "engine/scene/Drawing.h"
#include "game/core/Debug.h"
#include "game/map/entities/AwakeMonsters.h"
#include "game/map/entities/MapObject.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/ConstValueMgr.h"

using engine::Vec2;
using engine::Vec3;

void Sleeper::GoTo(MapObject& home)
{
    object.walk.targetObject = &home;
    object.SwitchStatus(StatusName::MoveToSleep);
}

void Sleeper::LieDownAgain(MapObject& home)
{
    Vec3 bed = home.node->WorldPosition();
    object.node->SetWorldPosition({bed.x, bed.y});
    object.node->SetActive(false);
    object.walk.targetObject = &home;
    object.ResumeStatus(StatusName::Sleeping);
    AwakeMonsters::MonsterEnterSleepBuilding(object);
}

void Sleeper::SleepSucceed(QuitBuildingReason reason, bool exitHome, bool useDiamond)
{
    object.worker.SetCurrentAP(object.worker.APCeiling() + (useDiamond ? ConstValueMgr::SkipSleepExtraAp() : 0));
    quitReason = reason;
    if (exitHome) ComeOut(reason);
}

void Sleeper::ComeOut(QuitBuildingReason reason)
{
    quitReason = reason;
    object.SwitchStatus(StatusName::QuitHomeAnimation);
}

// ---- on its way

void Sleeper::MoveToSleepStatusEnter()
{
    if (object.walk.targetObject) return object.walk.targetObject->sleepBuilding.IncreaseSleeper(object);
    Debug::LogErrorFormat("出错：龙唯一ID{0}的目标为空", object.monsterOnlyId);
}

void Sleeper::MoveToSleepStatusUpdate()
{
    if (!object.walk.targetObject) return object.SwitchStatus(StatusName::Idle);
    if (object.walk.CalculateDistance() > 1) return object.walk.Move();
    object.SwitchStatus(StatusName::EnterHomeAnimation);
}

void Sleeper::MoveToSleepStatusQuit()
{
    if (object.walk.targetObject) object.walk.targetObject->sleepBuilding.RemoveOneSleeper(object);
}

// ---- through the door

void Sleeper::EnterHomeAnimationStatusEnter()
{
    MapObject& home = *object.walk.targetObject;
    home.sleepBuilding.IncreaseSleeper(object);
    object.currentMergeState = MergeState::EnterHomeAnimation;
    object.isCanBeSelected = false;
    auto inside = [this] {
        object.node->SetActive(false);
        doorAnimation = {};
        object.SwitchStatus(StatusName::Sleeping);
    };
    doorAnimation = AnimMgr::PlayEnterHomeAnimation(object, home.node->WorldPosition(), engine::Alive(&object, inside));
}

void Sleeper::EnterHomeAnimationStatusQuit()
{
    EndDoorAnimation();
    object.isCanBeSelected = true;
    MoveToSleepStatusQuit();
}

void Sleeper::QuitHomeAnimationStatusEnter()
{
    MapObject& home = *object.walk.targetObject;
    Vec3 door = home.node->WorldPosition();
    Vec2 way = engine::Random::Shared().InDisc();
    Vec2 place = door.XY() + way.Unit() * (way.Length() + 2);
    object.currentMergeState = MergeState::QuitHomeAnimation;
    auto outside = [this] {
        doorAnimation = {};
        object.SwitchStatus(StatusName::Idle);
    };
    doorAnimation =
        AnimMgr::PlayQuitHomeAnimation(object, {door.x, door.y}, {place.x, place.y}, engine::Alive(&object, outside));
}

void Sleeper::QuitHomeAnimationStatusQuit() { EndDoorAnimation(); }

// An animation that ends halfway would leave the dragon small and transparent, so its looks are restored.
void Sleeper::EndDoorAnimation()
{
    if (doorAnimation.Running()) {
        doorAnimation.Kill();
        object.StopSliding();
        for (auto* part : object.node->GetAllWithin<engine::Drawing>()) part->SetValue("_Color", engine::Color());
        object.node->SetScale(1);
    }
    doorAnimation = {};
    // A merge or an evolution may use the dragon by now.
    if (object.currentMergeState != MergeState::MergeAnimation) object.currentMergeState = MergeState::CanMerge;
}

// ---- inside

void Sleeper::SleepingStatusEnter()
{
    object.walk.targetObject->sleepBuilding.OpenSleepBuilding(object);
    AwakeMonsters::Response_EnterSleepBuilding(object);
}

void Sleeper::SleepingStatusQuit()
{
    MoveToSleepStatusQuit();
    AwakeMonsters::Response_QuitSleepBuilding(object, quitReason);
}
