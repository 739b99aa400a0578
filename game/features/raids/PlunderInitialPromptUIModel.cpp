#include "game/features/raids/PlunderInitialPromptUIModel.h"

#include <network.pb.h>

#include <algorithm>

#include "engine/core/Game.h"
#include "game/core/Debug.h"
#include "game/core/GlobalVariable.h"
#include "game/net/NetAPIDef.h"
#include "game/net/NetMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"

using namespace GameProto;

namespace {

constexpr size_t mostShown = 6;

struct State {
    std::vector<PlunderHistory> unseen;
    std::vector<Point> dark;
};
engine::PerGame<State, engine::Ends::WithPlayer> S;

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
    Debug::Log("Plunder", "从服务器获取到掠夺被攻击列表--");
    PlunderBattleCombatRecordModel::LoadPlunderBattleCombatDefenceData(data);
    for (const PlunderHistory& raid : PlunderBattleCombatRecordModel::PlunderHistoryDefenceList()) {
        if (!raid.show_flag && s.unseen.size() < mostShown && !IsListed(raid)) s.unseen.push_back(raid);
    }
    s.dark.clear();
    for (const Coord& cell : data.coord_list()) s.dark.emplace_back(int32_t(cell.x()), int32_t(cell.y()));
}

bool PlunderInitialPromptUIModel::ShowPlunderInitialPromptUI() { return !S().unseen.empty(); }

void PlunderInitialPromptUIModel::TellOfRaids()
{
    if (OnIsland() && ShowPlunderInitialPromptUI()) UIMgr::ShowUI(UIDef::PlunderInitialPromptUI);
}

const std::vector<PlunderHistory>& PlunderInitialPromptUIModel::BothPlunderDic() { return S().unseen; }

void PlunderInitialPromptUIModel::MarkAsShown(size_t count)
{
    auto& unseen = S().unseen;  // a short break of the connection may have added raids to the list
    unseen.erase(unseen.begin(), unseen.begin() + std::ptrdiff_t(std::min(count, unseen.size())));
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
