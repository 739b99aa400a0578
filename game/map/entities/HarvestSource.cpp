#include "game/map/entities/HarvestSource.h"

#include <network.pb.h>

#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/entities/MonsterWork.h"
#include "game/map/grid/MapPlacing.h"
#include "game/map/grid/MapSearch.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/MapBuild.h"
#include "game/map/records/DataConvert.h"
#include "game/map/records/MapObjectGameData.h"
#include "game/map/saves/CellRows.h"
#include "game/presentation/AnimMgr.h"
#include "game/presentation/VFXMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/Words.h"

using engine::Ref;
using enum CanNoBeCollectedReasonEnum;
using enum MapObjectSignStateEnum;

namespace {

constexpr int32_t tooManyBallsText = 22900017;

// Whether a harvest could still be laid down on a cell or float in a loot ball. If not, the player is told.
bool HasRoomForMore()
{
    constexpr size_t tooMany = 100;  // loot balls on the island
    if (TrophyBallMgr::BaseCampTrophyBallList().size() < tooMany || MapSearch::HasEmptyPlot()) return true;
    AnalyticsModel::UserDefineEvent(SelfEvent::Floating_Exceed_The_Upper_Limit);
    AnimMgr::PlayThirdLevelTip(tooManyBallsText);
    return false;
}

}  // namespace

// Finds the object's row and gives it all its harvests. False when the object cannot be harvested on this map.
bool HarvestSource::SetUp()
{
    CollectTimeClear();
    const HarvestEventData* found =
        object.BasicData().canHarvest ? TableDataMgr::GetSingleHarvestEventData(object.Id()) : nullptr;
    // Despite its name, foundationCanHarvest forbids harvests on the island.
    if (!found || (OnIsland() && found->foundationCanHarvest)) {
        object.jobFlags.SetSignStateToNo(Collect);
        return false;
    }
    row = found;
    bool isEndless = row->count == -1 || InRaid();
    currentCount = maxCount = isEndless ? MapObject::INFINITE_VALUE : row->count;
    return true;
}

void HarvestSource::CollectInit()
{
    if (SetUp()) object.jobFlags.SetSignStateToYes(Collect);
}

void HarvestSource::CollectInit(const MapObjectGameData& record)
{
    const bool hadJob = object.jobFlags.JudgeSignStateChange(Collect);
    if (!SetUp()) return;
    if (!hadJob) return object.jobFlags.SetSignStateToYes(Collect);
    if (maxCount == MapObject::INFINITE_VALUE) return;
    currentCount = record.left_collect_count;
    StartCollectTurnOnTheTimer(float(record.collect_recharge_time > 0 ? record.collect_recharge_time : row->cooldown));
}

void HarvestSource::CollectTimeClear()
{
    timer.Stop();
    row = nullptr;
    currentCount = maxCount = 0;
}

void HarvestSource::StartCollectTurnOnTheTimer(float coolDownTime)
{
    if (!row || row->cooldown == 0 || currentCount >= maxCount || !object.IsOnLivingLand()) return;
    timer.Start(coolDownTime);
}

void HarvestSource::StartCollectTurnOnTheTimer()
{
    if (row) StartCollectTurnOnTheTimer(float(row->cooldown));
}

void HarvestSource::StopCollectTimer() { timer.Stop(); }

void HarvestSource::CollectChargeTimeOver()
{
    currentCount++;
    StartCollectTurnOnTheTimer();
    object.ReportChange(GameProto::OBJECT_ACT_TYPE_COLLECT_UPDATE);
}

// ---- dragons

int32_t HarvestSource::MostMonsters() const
{
    if (InRaid()) return 1;
    return row ? row->harvestAtSameTime : 0;
}

// Whether no further dragon may work here. A dragon that the player has sent counts while it is still on its way.
bool HarvestSource::IsAllMonsterCollect() const
{
    if (monsters.empty()) return false;
    auto takesPlace = [](const Ref<MapObject>& one) {
        return one && (one->harvester.IsCollecting() || one->isPlayerOperate);
    };
    return std::ranges::count_if(monsters, takesPlace) >= MostMonsters();
}

CanNoBeCollectedReasonEnum HarvestSource::CanCollected() const
{
    if (!row) return InNotCanHarvest;
    if (!object.IsOnLivingLand()) return IsLock;
    if (object.CurrentStatus() == StatusName::MergeAnimationStatus) return ReadyMergrStatus;
    if (object.CurrentStatus() == StatusName::Drag) return IsDrag;
    if (IsAllMonsterCollect()) return MonsterFull;
    return currentCount <= 0 ? MountNotEnough : Normal;
}

void HarvestSource::MonsterMovingToCollect(MapObject& monster)
{
    if (std::ranges::find(monsters, Ref<MapObject>(&monster)) == monsters.end()) monsters.push_back(&monster);
    ChangeState();
}

void HarvestSource::CollectOver(MapObject& monster)
{
    std::erase_if(monsters, [&](const Ref<MapObject>& one) { return !one || one.Get() == &monster; });
    ChangeState();
}

void HarvestSource::ChangeState()
{
    if (MapBuild::IsMapClearing()) return;
    auto working =
        std::ranges::count_if(monsters, [](const auto& one) { return one && one->harvester.IsCollecting(); });
    if (monsters.empty()) return object.SetCurrentItemStatus(ItemStatus::None);
    if (MostMonsters() == 0) Debug::LogWarning("采集上限为零");
    if (working >= MostMonsters()) return object.SetCurrentItemStatus(ItemStatus::CollectMonsterFull);
    object.SetCurrentItemStatus(working > 0 ? ItemStatus::BeCollecting : ItemStatus::CollectTarget);
}

void HarvestSource::CollectedSuccess(MapObject& monster)
{
    int32_t carried = monster.harvester.CollectArticleMapObject();
    if (maxCount != MapObject::INFINITE_VALUE) currentCount--;
    if (currentCount < 1 && row->noCountDestroy) {
        DataConvert::MonsterCollectOver(monster, nullptr, object.StaticPos(), carried);
        CollectInterrupt(true);
        return MapPlacing::RemoveMapObjectEntity(object);
    }
    CellRows::UpdateMapObjectTable(object.StaticPos(), &object);
    if (!timer.IsOpen()) StartCollectTurnOnTheTimer();
    DataConvert::MonsterCollectOver(monster, &object, {}, carried);
}

void HarvestSource::CollectInterrupt(bool stopAll)
{
    for (const Ref<MapObject>& monster : std::vector(monsters)) {
        if (monster && (stopAll || monster->harvester.IsCollecting())) monster->SwitchStatus(StatusName::Idle);
    }
}

// ---- the player's orders

void HarvestSource::FindOneMonsterCollect()
{
    CanNoBeCollectedReasonEnum reason = CanCollected();
    if (reason == MountNotEnough) {
        return AnimMgr::PlayFirstLevelTipFromMap(Words::AllHarvested, object.TipPosition());
    }
    if (reason != Normal) return;
    VFXMgr::PlayDoubleClickVFX(object);
    // If no dragon is free, CallTo says so. Then it does not matter whether there is room.
    if (OnIsland() && MonsterWork::GetOneMonsterForDoubleClick(object) && !HasRoomForMore()) return;
    MonsterWork::CallTo(object);
}

bool HarvestSource::MakeRoom()
{
    CanNoBeCollectedReasonEnum reason = CanCollected();
    if ((reason != Normal && reason != MonsterFull) || !HasRoomForMore()) return false;
    if (reason == MonsterFull) CollectOverOneMonsterIsCollecting();
    return CanCollected() == Normal;
}

// Sends away the dragon that has the most work left. One that finishes within a second may do so.
void HarvestSource::CollectOverOneMonsterIsCollecting()
{
    MapObject* last = nullptr;
    int32_t longest = 0;
    for (const Ref<MapObject>& one : monsters) {
        int32_t left = one ? int32_t(one->harvester.timer.TimeLeft()) : 0;
        if (left <= longest) continue;
        longest = left;
        last = one.Get();
    }
    if (last) last->SwitchStatus(StatusName::Idle);
}
