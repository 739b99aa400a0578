#include "game/map/entities/TapJob.h"

#include <network.pb.h>

#include "engine/core/Random.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/records/MapObjectGameData.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using enum MapObjectSignStateEnum;

void TapJob::Fill() { currentMount = maxMount = MapObject::Draw(row->clickTimes); }

void TapJob::ClickOutPutInit()
{
    ClearClickOutPutTime();
    if (GlobalVariable::GameState() == GameState::PlunderMode) return;
    row = TableDataMgr::GetSingleTapEventData(object.Id());
    if (!row) return object.signs.SetSignStateToNo(Click);
    Fill();
    if (currentMount == 0) Debug::LogErrorFormat("点击物体初始化失败。 当前点击次数：{0}", currentMount);
    StartClickOutPutTurnOnTheTimer();
    object.signs.SetSignStateToYes(Click);
}

void TapJob::ClickOutPutInit(const MapObjectGameData& record, bool sendToServer)
{
    if (!object.signs.JudgeSignStateChange(Click)) {
        ClickOutPutInit();
        if (row) object.signs.ReportNewJob(Click, sendToServer);
        return;
    }
    ClearClickOutPutTime();
    if (GlobalVariable::GameState() == GameState::PlunderMode) return;
    row = TableDataMgr::GetSingleTapEventData(object.Id());
    if (!row) return object.signs.SetSignStateToNo(Click);
    currentMount = record.left_tap_count;
    maxMount = record.tap_max_mount;
    StartClickOutPutTurnOnTheTimer(float(record.tap_recharge_time > 0 ? record.tap_recharge_time : row->cooldown));
}

void TapJob::ClearClickOutPutTime()
{
    timer.Stop();
    row = nullptr;
    currentMount = maxMount = 0;
}

void TapJob::StartClickOutPutTurnOnTheTimer(float coolDownTime)
{
    if (!row || row->cooldown == 0 || !object.IsOnLivingLand()) return;
    if (currentMount >= maxMount && currentMount > 0) return;
    // What passed while the player was in a chapter counts too: pending: MapObjectTimerControl::IntegrationTime()
    timer.Start(std::max(coolDownTime, 1.f));
}

void TapJob::StartClickOutPutTurnOnTheTimer()
{
    if (row) StartClickOutPutTurnOnTheTimer(float(row->cooldown));
}

void TapJob::StopClickOutPutTimer() { timer.Stop(); }

void TapJob::ClickOutPutTimeOver()
{
    Fill();
    object.ReportChange(GameProto::OBJECT_ACT_TYPE_TAP);
}
