#include "game/map/entities/Harvester.h"

#include "game/analytics/GuideLogUpLoad.h"
#include "game/audio/SoundMgr.h"
#include "game/core/Debug.h"
#include "game/core/Deeds.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/fights/Fight.h"
#include "game/map/grid/MapCells.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/loot/FreeDrops.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/map/widgets/CollectBall.h"
#include "game/map/widgets/CollectProgressbar.h"
#include "game/net/panels/NetErrorUICtrl.h"
#include "game/presentation/AnimMgr.h"
#include "game/tables/ConstValueMgr.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using engine::Vec3;

namespace {

constexpr float reach = 1;           // distance from which a dragon can work at its target or lay its load down there
constexpr float shortestJob = 0.1f;  // seconds; timers do not take 0
constexpr int32_t lostTitle = 22900030, lostText = 22900031;
constexpr int32_t manyBalls = 101, tooManyBalls = 102;  // rows of ClientValueData

// How many seconds the dragon needs to harvest there.
float GetNeedTime(const MapObject& source, const MapObject& monster)
{
    const MonsterAttributesData* skills = monster.worker.Attributes();
    const float rate = skills ? skills->collectRate : 1;
    const int32_t time = source.harvest.Row()->time;
    if (time < 1 || rate <= 0) {
        Debug::LogWarningFormat("{0} harvests {1} in no time: time {2}, rate {3}", monster.Id(), source.Id(), time,
                                rate);
    }
    return std::max(rate * float(time), shortestJob);
}

}  // namespace

float Harvester::Progress() const { return allTime > 0 ? std::clamp(1 - timer.TimeLeft() / allTime, 0.f, 1.f) : 1; }

void Harvester::JoinSource()
{
    source = object.walk.targetObject;
    if (source) source->harvest.MonsterMovingToCollect(object);
}

void Harvester::LeaveSource()
{
    timer.Stop();
    if (auto left = std::exchange(source, {})) left->harvest.CollectOver(object);
}

// ---- its states

void Harvester::MoveToCollectStatusUpdate()
{
    const MapObject* target = object.walk.targetObject.Get();
    if (target && object.walk.CalculateDistance() > reach) return object.walk.Move();
    ItemStatus role = target ? target->CurrentItemStatus() : ItemStatus::None;
    bool hasPlace = role == ItemStatus::CollectTarget || role == ItemStatus::BeCollecting;
    object.SwitchStatus(hasPlace ? StatusName::Collecting : StatusName::Idle);
}

void Harvester::CollectingStatusEnter()
{
    SoundMgr::PlayCollect();
    MapObject* target = object.walk.targetObject.Get();
    if (!target || target->harvest.CanCollected() != CanNoBeCollectedReasonEnum::Normal) {
        return object.SwitchStatus(StatusName::Idle);
    }
    target->tip.HideTip();  // it would cover the bar
    object.animation.PlayCollectAnimation();
    allTime = GetNeedTime(*target, object);
    timer.Start(allTime);
    JoinSource();
    CollectProgressbar::Show(object);
}

void Harvester::CollectingStatusQuit()
{
    SoundMgr::StopCollect();
    object.animation.EndCollectAnimation();
    LeaveSource();
    object.walk.targetObject = {};
}

void Harvester::TransportStatusUpdate()
{
    const MapObject* target = object.walk.targetObject.Get();
    if (target && object.walk.CalculateDistance() > reach) return object.walk.Move();
    const MapGrid* cell = target && !target->staticMapGridList.empty() ? target->staticMapGridList[0] : nullptr;
    if (cell && !cell->entity) UnloadingCollectObject(MapCells::GetWorldPosByPoint(cell->point));
    object.SwitchStatus(StatusName::Idle);
}

// ---- what it gets

void Harvester::CollectSuccess()
{
    // A copy, because in a raid this harvest may start the battle, which clears `source`.
    const engine::Ref<MapObject> from = source;
    if (from) {
        FreeDrops::ExtraChanceOutputLogic(*from, NonObjectType::Collect);
        if (OnIsland()) object.worker.ChangeAP(-1);
        CollectOutPut();
        Deeds::Tell({Deed::Harvested, from->Id()});
        from->harvest.CollectedSuccess(object);
    }
    if (object.CurrentStatus() != StatusName::Collecting) return;  // the source is gone, or a battle has begun
    if (from && object.isPlayerOperate) Deeds::Tell({Deed::OrderCarriedOut, from->Id()});
    object.SwitchStatus(StatusName::Idle);
}

void Harvester::CollectOutPut()
{
    if (object.fight) return object.fight->Collected(object, *source);
    const MapObjectData* made = source->harvest.Row()->outputItems.GetOutputResult();
    if (!made) return;
    if (made->detachGrid) {
        MapPlacing::OutPutOneMapObject(object.TipPosition(), *made);
    } else {
        CollectMountingObject(made->id);
    }
}

void Harvester::CollectMountingObject(int32_t id)
{
    GuideLogUpLoad::GuideLogMapObjectEvent(GuideLog_MapObjectType::Collect, engine::ToText(id));
    Clear();
    carried = id;
    collectArticle = CollectBall::Show(object, id);
}

void Harvester::Clear()
{
    carried = 0;
    if (collectArticle) collectArticle->Hide();
}

void Harvester::UnloadingCollectObject(Vec3 place)
{
    const MapObjectData* row = carried ? TableDataMgr::GetSingleMapObjectData(carried) : nullptr;
    Clear();
    if (!row) return;
    SoundMgr::PlayDrop();
    std::vector<MapGrid*> room = MapSearch::GetPlacableGrids(MapCells::NearestCell(place), *row);
    MapObject* made = room.empty() ? nullptr : MapPlacing::AddMapObjectOnGrid(room[0]->point, row->id);
    if (!made) {
        auto balls = int32_t(TrophyBallMgr::BaseCampTrophyBallList().size());
        if (balls > ConstValueMgr::ClientValue(tooManyBalls)) {
            NetErrorUICtrl::ShowError(L10NMgr::GetText(lostTitle), L10NMgr::GetText(lostText));
            return DataConvert::MonsterLayDown(object, nullptr, nullptr);
        }
        if (balls > ConstValueMgr::ClientValue(manyBalls)) {
            AnimMgr::PlayThirdLevelTip(Words::ManyBalls);
        }
        return DataConvert::MonsterLayDown(object, nullptr, TrophyBallMgr::AddTrophyBall(place, {row->id}));
    }
    AnimMgr::PlayMoveAnimation(*made, object.TipPosition(), made->node->WorldPosition());
    DataConvert::MonsterLayDown(object, made, nullptr);
}
