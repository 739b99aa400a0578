#include "game/features/raids/PlunderInitialPromptUIModel.h"

#include <network.pb.h>

#include <algorithm>

#include "engine/core/Game.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/TimerMgr.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/tables/RaidRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

constexpr size_t mostShown = 6;

struct State {
    int32_t freeTimes = 0;
    int32_t shieldTimer = 0;
    std::vector<PlunderHistory> unseen;
    std::vector<Point> dark;
    engine::Event<> freeTimesChange;
};
engine::PerGame<State> S;

void Shield(float seconds)
{
    TimerMgr::CloseOneTimer(S().shieldTimer);
    S().shieldTimer = seconds > 0 ? TimerMgr::OpenOneTimerWithSecond(seconds, {}) : 0;
}

bool IsListed(const PlunderHistory& raid)
{
    return std::ranges::any_of(S().unseen, [&](const PlunderHistory& one) {
        return one.enemy_id == raid.enemy_id && one.start_time == raid.start_time;
    });
}

}  // namespace

void PlunderInitialPromptUIModel::LoadDataFromServer(const Plunder_data& data)
{
    State& s = S();
    s.freeTimes = int32_t(data.free_count());
    s.freeTimesChange.Raise();
    Shield(float(int64_t(data.shield_break_time()) - TimerMgr::GetSeconds()));
    Debug::Log("Plunder", "从服务器获取到掠夺被攻击列表--");
    PlunderBattleCombatRecordModel::LoadPlunderBattleCombatDefenceData(data);
    for (const PlunderHistory& raid : PlunderBattleCombatRecordModel::PlunderHistoryDefenceList()) {
        if (!raid.show_flag && s.unseen.size() < mostShown && !IsListed(raid)) s.unseen.push_back(raid);
    }
    s.dark.clear();
    for (const Coord& cell : data.coord_list()) s.dark.emplace_back(int32_t(cell.x()), int32_t(cell.y()));
}

int32_t PlunderInitialPromptUIModel::PlunderFreeTimes() { return S().freeTimes; }
engine::Event<>& PlunderInitialPromptUIModel::Event_FreeTimesChange() { return S().freeTimesChange; }

void PlunderInitialPromptUIModel::DelPlunderFreeTimes()
{
    S().freeTimes--;
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_FREE_PLUNDER);
}

float PlunderInitialPromptUIModel::ShieldTimeLeft()
{
    int32_t timer = S().shieldTimer;
    return TimerMgr::IsTimerOpen(timer) ? TimerMgr::GetRemainTimeToFloat(timer) : 0;
}

void PlunderInitialPromptUIModel::BreakTheShield()
{
    if (!TimerMgr::IsTimerOpen(S().shieldTimer)) return;
    Shield(0);
    AnalyticsModel::UserDefineEvent(SelfEvent::SHEILD_GIVE_UP, "放弃护盾");
}

void PlunderInitialPromptUIModel::SendToAddShieldTime(int32_t id)
{
    const ShieldData* row = TableDataMgr::GetSingleShieldData(id);
    if (!row) return;
    Buy_plunder_time event;
    event.set_id(uint32_t(id));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_BUY_PROTECT_TIME, &event);
    Shield(ShieldTimeLeft() + float(row->time));
}

bool PlunderInitialPromptUIModel::ShowPlunderInitialPromptUI() { return !S().unseen.empty(); }
const std::vector<PlunderHistory>& PlunderInitialPromptUIModel::BothPlunderDic() { return S().unseen; }

void PlunderInitialPromptUIModel::WasShown()
{
    S().unseen.clear();
    NetMgr::Send(NetAPIDef::eCTS_GAMESER_RESET_PLUNDER_SHOW);
}

const std::vector<Point>& PlunderInitialPromptUIModel::PointList() { return S().dark; }

bool PlunderInitialPromptUIModel::ClearPlunderMapGrid(Point cell)
{
    auto found = std::ranges::find(S().dark, cell);
    if (found == S().dark.end()) return false;
    S().dark.erase(found);
    Plunder_del_dark event;
    Coord& cured = *event.add_coord_list();
    cured.set_x(uint32_t(cell.x));
    cured.set_y(uint32_t(cell.y));
    NetMgr::CacheSend(NetAPIDef::eCTS_GAMESER_DEL_DARK_COORD, &event);
    return true;
}
