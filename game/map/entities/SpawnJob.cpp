#include "game/map/entities/SpawnJob.h"

#include <network.pb.h>

#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MapRegistry.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/records/MapObjectGameData.h"
#include "game/map/records/ObjectReport.h"
#include "game/map/saves/CellRows.h"
#include "game/map/widgets/DerivativeProgressbar.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using enum MapObjectSignStateEnum;
using engine::Vec3;

namespace {

constexpr int32_t mostEvilMonsters = 9;

std::vector<const MapObjectData*> Roll(const MapObject& source, const SpawnEventData& row)
{
    if (TableDataMgr::GetSingleMonsterPortalData(source.Id())) {
        return {TableDataMgr::GetSingleMapObjectData(MapRegistry::GetAllMonsterFromBaseCampCache(source.Id()))};
    }
    std::vector<const MapObjectData*> result;
    for (int32_t i = MapObject::Draw(row.count); i > 0; i--) result.push_back(row.outputItems.GetOutputResult());
    return result;
}

// Makes a free object in the air above its source. False when there are too many evil monsters for a magic cave to send
// another one.
bool SetFree(const MapObject& source, const MapObjectData& made)
{
    bool isCave = source.ObjectType() == MapObject::OBJECT_TYPE_MAGIC_CAVE;
    if (isCave && MapRegistry::GetSaveEntityMapObjectCount(MapObject::OBJECT_TYPE_EVIL_MONSTER) > mostEvilMonsters) {
        Debug::Log("场景中的魔物已达上限");
        return false;
    }
    Vec3 place = source.TipPosition();
    if (source.ObjectType() == MapObject::OBJECT_TYPE_PURIFIER) place.y -= 0.5f;
    MapPlacing::OutPutOneMapObject(place, made, 0, PurificationPowerSourceType::Automatic);
    return true;
}

// Makes an object on a free cell around its source. Null when there is none.
MapObject* PutDown(const MapObject& source, const MapObjectData& made, int32_t radius)
{
    const Point from = source.IsGroundObject() ? source.StaticPos() : source.InstantPos();
    std::vector<MapGrid*> place = MapSearch::GetDerivativedArea(from, source.Area(), MapObject::AreaOf(made), radius);
    MapObject* object = place.empty() ? nullptr : MapPlacing::AddMapObjectOnGrid(place[0]->point, made.id);
    if (!object) return nullptr;
    Debug::LogFormat("衍生物产出{0} 坐标{1}", made.id, place[0]->point.ToString());
    VFXMgr::PlaySynthesisVFX(place[0]->point);
    AnimMgr::PlayMoveAnimation(*object, source.node->WorldPosition(), object->node->WorldPosition());
    return object;
}

}  // namespace

void SpawnJob::DerivativeInit()
{
    DerivativeClear();
    if (!ObjectsHaveTimedJobs()) return;
    row = TableDataMgr::GetSingleSpawnEventData(object.Id());
    if (!row) return object.jobFlags.SetSignStateToNo(Derivative);
    const int32_t productions = row->cooldown;  // the column's name is wrong
    currentCount = maxCount = productions == -1 ? MapObject::INFINITE_VALUE : productions;
    StartDerivativeTurnOnTheTimer();
    object.jobFlags.SetSignStateToYes(Derivative);
}

void SpawnJob::DerivativeInit(const MapObjectGameData& record)
{
    const bool hadJob = object.jobFlags.JudgeSignStateChange(Derivative);
    DerivativeInit();
    if (!hadJob || !row) return;
    if (maxCount != MapObject::INFINITE_VALUE) currentCount = record.left_spawn_count;
    timer.Stop();
    if (record.spawn_recharge_time > 0) {
        StartDerivativeTurnOnTheTimer(float(record.spawn_recharge_time));
    } else {
        StartDerivativeTurnOnTheTimer();
    }
}

void SpawnJob::DerivativeClear()
{
    timer.Stop();
    if (bar) bar->Hide();
    row = nullptr;
    currentCount = maxCount = 0;
}

void SpawnJob::StartDerivativeTurnOnTheTimer(float coolDownTime)
{
    if (!row || row->interval.empty() || currentCount <= 0 || !object.IsOnLivingLand()) return;
    derivativeTime = coolDownTime;
    timer.Start(coolDownTime);
    if (row->showProgressBar && !bar) bar = DerivativeProgressbar::Show(object);
}

void SpawnJob::StartDerivativeTurnOnTheTimer()
{
    if (row) StartDerivativeTurnOnTheTimer(float(MapObject::Draw(row->interval)));
}

void SpawnJob::StopDerivativeTimer() { timer.Stop(); }

float SpawnJob::Progress() const { return derivativeTime > 0 ? 1 - timer.TimeLeft() / derivativeTime : 0; }

void SpawnJob::DerivativeOutPutData()
{
    std::vector<const MapObject*> placed;
    bool produced = false;
    for (const MapObjectData* made : Roll(object, *row)) {
        if (!made) continue;
        if (made->detachGrid) {
            // When a cave reaches its limit, only objects on cells count as produced, because they must be reported.
            produced = SetFree(object, *made) || !placed.empty();
        } else if (const MapObject* child = PutDown(object, *made, row->radius)) {
            placed.push_back(child);
            produced = true;
        }
    }
    if (produced) {
        ObjectReport report;
        if (maxCount != MapObject::INFINITE_VALUE) currentCount--;
        AnimMgr::PlayNewbornAnimation(object.node);
        SoundMgr::PlayProduceItem();
        if (object.IsGroundObject()) CellRows::UpdateMapObjectTable(object.StaticPos(), &object);
        report.StartAddObjectUpdate(object, true);
        for (const MapObject* child : placed) report.Add(*child);
        report.Send(GameProto::OBJECT_ACT_TYPE_DERIVATIVE);
    }
    StartDerivativeTurnOnTheTimer();
}
