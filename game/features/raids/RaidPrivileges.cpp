#include "game/features/raids/RaidPrivileges.h"

#include <network.pb.h>

#include "engine/core/Game.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/TimerMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

struct Player : engine::Owner {
    int32_t freeTimes = 0;
    int32_t loadedOn = 0;  // day of the server's clock
    Request request;
    // Server time in ms. Not a timer, because a login may reload the game after setting this, which deletes all timers.
    int64_t shieldEnd = 0;
};
engine::PerGame<Player, engine::Ends::WithPlayer> P;

int32_t Today() { return int32_t(TimerMgr::GetSeconds() / 86400); }

}  // namespace

void RaidPrivileges::LoadDataFromServer(const Plunder_data& data)
{
    P().loadedOn = Today();
    P().freeTimes = int32_t(data.free_count());
    Event_FreeTimesChange().Raise();
    P().shieldEnd = int64_t(data.shield_break_time()) * 1000;
}

void RaidPrivileges::LoadNewDay()
{
    if (P().loadedOn == Today()) return;
    auto answered = [](const Login_data& reply, Outcome outcome) {
        if (outcome != Outcome::Lost) LoadDataFromServer(reply.plunder_data());
    };
    P().request.Send(&P(), NetAPIDef::eCTS_GAMESER_GET_SAVE_INDEX, nullptr, answered);
}

int32_t RaidPrivileges::PlunderFreeTimes() { return P().freeTimes; }

void RaidPrivileges::DelPlunderFreeTimes()
{
    P().freeTimes--;
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_FREE_PLUNDER);
}

float RaidPrivileges::ShieldTimeLeft()
{
    return float(std::max<int64_t>(0, P().shieldEnd - TimerMgr::GetMillisecond())) / 1000;
}

void RaidPrivileges::BreakTheShield()
{
    if (ShieldTimeLeft() <= 0) return;
    P().shieldEnd = 0;
    AnalyticsModel::UserDefineEvent(SelfEvent::SHEILD_GIVE_UP, "放弃护盾");
}

void RaidPrivileges::SendToAddShieldTime(int32_t id)
{
    const ShieldData* row = TableDataMgr::GetSingleShieldData(id);
    if (!row) return;
    Buy_plunder_time event;
    event.set_id(uint32_t(id));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_BUY_PROTECT_TIME, &event);
    P().shieldEnd = std::max(P().shieldEnd, TimerMgr::GetMillisecond()) + int64_t(row->time) * 1000;
}
