#include "game/features/raids/RaidPrivileges.h"

#include <network.pb.h>

#include "engine/core/Game.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/TimerMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

struct State {
    int32_t freeTimes = 0;
    int32_t shieldTimer = 0;
    engine::Event<> freeTimesChange;
};
engine::PerGame<State> S;

void Shield(float seconds)
{
    TimerMgr::CloseOneTimer(S().shieldTimer);
    S().shieldTimer = seconds > 0 ? TimerMgr::OpenOneTimerWithSecond(seconds, {}) : 0;
}

}  // namespace

void RaidPrivileges::LoadDataFromServer(const Plunder_data& data)
{
    S().freeTimes = int32_t(data.free_count());
    S().freeTimesChange.Raise();
    Shield(float(int64_t(data.shield_break_time()) - TimerMgr::GetSeconds()));
}

int32_t RaidPrivileges::PlunderFreeTimes() { return S().freeTimes; }
engine::Event<>& RaidPrivileges::Event_FreeTimesChange() { return S().freeTimesChange; }

void RaidPrivileges::DelPlunderFreeTimes()
{
    S().freeTimes--;
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_FREE_PLUNDER);
}

float RaidPrivileges::ShieldTimeLeft()
{
    int32_t timer = S().shieldTimer;
    return TimerMgr::IsTimerOpen(timer) ? TimerMgr::GetRemainTimeToFloat(timer) : 0;
}

void RaidPrivileges::BreakTheShield()
{
    if (!TimerMgr::IsTimerOpen(S().shieldTimer)) return;
    Shield(0);
    AnalyticsModel::UserDefineEvent(SelfEvent::SHEILD_GIVE_UP, "放弃护盾");
}

void RaidPrivileges::SendToAddShieldTime(int32_t id)
{
    const ShieldData* row = TableDataMgr::GetSingleShieldData(id);
    if (!row) return;
    Buy_plunder_time event;
    event.set_id(uint32_t(id));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_BUY_PROTECT_TIME, &event);
    Shield(ShieldTimeLeft() + float(row->time));
}
