#include "game/map/entities/HarvestSource.h"

#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/records/MapObjectGameData.h"
#include "game/storage/LocalCache.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using enum MapObjectSignStateEnum;

// Finds its row and fills it up; no when it is no source here.
bool HarvestSource::Open()
{
    CollectTimeClear();
    const HarvestEventData* found =
        object.BasicData().canHarvest ? TableDataMgr::GetSingleHarvestEventData(object.Id()) : nullptr;
    bool isIsland = GlobalVariable::GameState() == GameState::MainSceneMode;
    if (!found || (isIsland && found->foundationCanHarvest)) {
        object.signs.SetSignStateToNo(Collect);
        return false;
    }
    row = found;
    bool isEndless = row->count == -1 || GlobalVariable::GameState() == GameState::PlunderMode;
    currentMount = maxMount = isEndless ? MapObject::INFINITE_VALUE : row->count;
    return true;
}

void HarvestSource::CollectInit()
{
    if (Open()) object.signs.SetSignStateToYes(Collect);
}

void HarvestSource::CollectInit(const MapObjectGameData& record, bool sendToServer)
{
    bool isKnown = object.signs.JudgeSignStateChange(Collect);
    if (!Open()) return;
    if (!isKnown) {
        object.signs.SetSignStateToYes(Collect);
        return object.signs.ReportNewJob(Collect, sendToServer);
    }
    if (maxMount == MapObject::INFINITE_VALUE) return;
    currentMount = record.left_collect_count;
    StartCollectTurnOnTheTimer(float(record.collect_recharge_time > 0 ? record.collect_recharge_time : row->cooldown));
}

void HarvestSource::CollectTimeClear()
{
    timer.Stop();
    row = nullptr;
    currentMount = maxMount = 0;
}

void HarvestSource::StartCollectTurnOnTheTimer(float coolDownTime)
{
    if (!row || row->cooldown == 0 || currentMount >= maxMount || !object.IsOnLivingLand()) return;
    timer.Start(coolDownTime);
}

void HarvestSource::StartCollectTurnOnTheTimer()
{
    if (row) StartCollectTurnOnTheTimer(float(row->cooldown));
}

void HarvestSource::StopCollectTimer() { timer.Stop(); }

void HarvestSource::CollectChargeTimeOver()
{
    currentMount++;
    LocalCache::UpdateMapObjectTable(object.StaticPos(), &object);
    StartCollectTurnOnTheTimer();
}
