#include "game/map/entities/LifeJob.h"

#include <network.pb.h>

#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/loot/Deliver.h"
#include "game/map/records/ObjectReport.h"
#include "game/tables/MapObjectRows.h"

using enum MapObjectSignStateEnum;
using engine::Vec3;

bool LifeJob::IsMortal() const
{
    if (!ObjectsHaveTimedJobs()) return false;
    // A special ball that has been paid for waits until the player opens it.
    if (object.IsSpecialBall() && object.mapObjectStatus == MAP_OBJECT_STATUS::Normal) return false;
    return object.BasicData().liveTime.size() == 2;
}

void LifeJob::SurvivalTimeInit()
{
    SurvivalTimeClear();
    if (object.BasicData().liveTime.size() != 2) return object.jobFlags.SetSignStateToNo(Survival);
    if (!IsMortal()) return;
    StartSurvivalTurnOnTheTimer();
    object.jobFlags.SetSignStateToYes(Survival);
}

void LifeJob::SurvivalTimeInit(int64_t secondsLeft)
{
    const bool hadJob = object.jobFlags.JudgeSignStateChange(Survival);
    SurvivalTimeInit();
    if (!hadJob || !IsMortal()) return;
    // An object whose time ran out while the player was away disappears at once.
    StartSurvivalTurnOnTheTimer(secondsLeft > 0 ? float(secondsLeft) : 0.01f);
}

void LifeJob::SurvivalTimeClear() { timer.Stop(); }

void LifeJob::StartSurvivalTurnOnTheTimer(float seconds)
{
    if (!IsMortal() || !object.IsOnLivingLand()) return;
    // Saves contain only the time left. So the progress bar stands for the shortest life of this kind of object, and
    // stays empty until no more than that is left.
    shortestLife = float(object.BasicData().liveTime.front());
    timer.Start(seconds);
}

void LifeJob::StartSurvivalTurnOnTheTimer()
{
    if (IsMortal()) StartSurvivalTurnOnTheTimer(float(MapObject::Draw(object.BasicData().liveTime)));
}

void LifeJob::SurvivalTimeFinish()
{
    const MapGrid* cell = MapCells::GetMapGridData(object.StaticPos());
    if (object.IsGroundObject() && (!cell || cell->entity.Get() != &object)) {
        return Debug::LogError("死亡产出 回调计时器移除的格子上的物体，与自身不相同");
    }
    Dead();
}

void LifeJob::Dead()
{
    object.Vanish([this] { DisappearAnimationFinish(); });
}

// RemoveMapObjectEntity returns the object to its pool, and Deliver may take the same instance for what remains of it.
// So row and position are read first.
void LifeJob::DisappearAnimationFinish()
{
    const MapObjectData& row = object.BasicData();
    Vec3 position = object.node->WorldPosition();
    Deeds::Tell({Deed::Faded, row.id});
    if (object.purifier.IsPurifier()) object.purifier.PurifierImmediatelyTriggerPurifier();
    ObjectReport report;
    report.StartAddObjectUpdate(object, false);
    MapPlacing::RemoveMapObjectEntity(object);
    SoundMgr::PlayProduceItem();
    if (const MapObjectData* left = row.deadOutput.GetOutputResult()) Deliver({left->id}, position, report);
    report.Send(GameProto::OBJECT_ACT_TYPE_SURVIVAL);
}
