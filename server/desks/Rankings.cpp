#include <network.pb.h>

#include <algorithm>

#include "game/net/NetAPIDef.h"
#include "game/purse/PlayerModel.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/Desk.h"
#include "server/desks/Alliances.h"
#include "server/Neighbours.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

constexpr int32_t longestList = 100;

uint32_t PowerOf(uint32_t dragon)
{
    const MonsterAttributesData* row = TableDataMgr::GetSingleMonsterAttributesData(int32_t(dragon));
    return row ? uint32_t(row->dragonPower) : 0;
}

uint32_t ScoreOf(const Login_data& game, RANK_TYPE type)
{
    uint32_t score = 0;
    switch (type) {
        case RANK_TYPE_MONSTER:
            for (const Monster_id_data& kind : game.game_data().monster_list()) {
                score += PowerOf(kind.monster_id()) * uint32_t(kind.list_size());
            }
            return score;
        case RANK_TYPE_TASK:
            return game.game_data().camp_data().star();
        case RANK_TYPE_SIGN:
            for (const Sign_data& entry : game.game_data().sign_data()) {
                const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(int32_t(entry.id()));
                if (row && entry.is_view()) score += uint32_t(row->chainScore);
            }
            return score;
        case RANK_TYPE_LEVEL:
            return game.essential_data().level();
        case RANK_TYPE_PLUNDER:
            return game.essential_data().trophy();
        default:
            return 0;
    }
}

// The score of a simulated player, which follows from the level and differs a little from one to the next.
uint32_t ScoreOf(const Neighbour& neighbour, RANK_TYPE type, int64_t now)
{
    auto level = uint32_t(neighbour.level);
    uint32_t power = 0;
    switch (type) {
        case RANK_TYPE_MONSTER:
            for (int32_t dragon : neighbour.dragons) power += PowerOf(uint32_t(dragon));
            return power * (1 + level / 8);  // also counts dragons that are not in the line-up
        case RANK_TYPE_TASK:
            return uint32_t(PlayerModel::TotalTaskStar()) * level / (level + 12) + neighbour.id % 7;
        case RANK_TYPE_SIGN:
            return level * 60 + neighbour.id % 11 * 7;
        case RANK_TYPE_LEVEL:
            return level;
        case RANK_TYPE_PLUNDER:
            return uint32_t(neighbour.TrophiesAt(now));
        default:
            return 0;
    }
}

void AddAllianceOf(Visit& visit, Rank_info& shown)
{
    shown.mutable_player_data()->set_alliance_id(alliances::Of(visit, shown.user_id()));
    auto league = alliances::Find(visit, shown.player_data().alliance_id());
    if (!league) return;
    shown.set_allnc_icon(league->base_data().alliance_icon());
    shown.set_allnc_name(league->base_data().alliance_name());
}

int32_t Rank(Visit& visit, const Rank_event& event, Rank_response& answer)
{
    if (event.type() == RANK_TYPE_NULL || event.type() > RANK_TYPE_PLUNDER) return GAME_COMMON_STATUS_RANK_EMPTY;
    Rank_info& mine = *answer.mutable_my_info();
    mine.set_user_id(visit.user);
    *mine.mutable_player_data() = visit.game.player_data();
    mine.set_score(ScoreOf(visit.game, event.type()));
    AddAllianceOf(visit, mine);

    std::vector<Rank_info> all;
    if (mine.score()) all.push_back(mine);  // a player without a score has no place yet
    for (const Neighbour& neighbour : Neighbours::All()) {
        Rank_info& info = all.emplace_back();
        info.set_user_id(neighbour.id);
        *info.mutable_player_data() = neighbour.Shown();
        info.set_score(ScoreOf(neighbour, event.type(), visit.now));
    }
    std::ranges::stable_sort(all, std::greater(), &Rank_info::score);
    auto place = std::ranges::find(all, visit.user, &Rank_info::user_id);
    answer.set_my_rank(place == all.end() ? -1 : int32_t(place - all.begin()) + 1);
    answer.mutable_data()->set_type(event.type());
    for (int32_t i = 0; i < std::min(int32_t(all.size()), longestList); i++) {
        Rank_info& shown = *answer.mutable_data()->add_info() = all[size_t(i)];
        AddAllianceOf(visit, shown);
    }
    return Yes;
}

void AddAlliance(Visit& visit, Get_more_info_response& answer)
{
    answer.mutable_player()->set_alliance_id(alliances::Of(visit, answer.dst_user_id()));
    auto league = alliances::Find(visit, answer.player().alliance_id());
    if (!league) return;
    *answer.mutable_alliance_base() = league->base_data();
    *answer.mutable_black_tech() = league->black_tech();
}

int32_t TellMoreInfo(Visit& visit, const Get_more_info_event& event, Get_more_info_response& answer)
{
    answer.set_dst_user_id(event.dst_user_id());
    if (const Neighbour* neighbour = Neighbours::Find(event.dst_user_id())) {
        *answer.mutable_player() = neighbour->Shown();
        answer.mutable_essential()->set_level(uint32_t(neighbour->level));
        answer.mutable_essential()->set_trophy(uint32_t(neighbour->TrophiesAt(visit.now)));
        Plunder_army_data& army = *answer.mutable_plunder_army_data();
        for (size_t i = 0; i < neighbour->dragons.size(); i++) {
            *army.add_defense_army() = *army.add_attack_army() = neighbour->Dragon(i);
        }
        army.set_handbook_bonus(uint32_t(neighbour->handbookBonus));
        AddAlliance(visit, answer);
        return Yes;
    }
    auto known = visit.database.Query("SELECT 1 FROM accounts WHERE user = @user", {{"@user", event.dst_user_id()}});
    if (known.Size() == 0) return GAME_COMMON_STATUS_ID_ERROR;
    const Login_data& game = visit.GameOf(event.dst_user_id());
    *answer.mutable_player() = game.player_data();
    answer.mutable_essential()->set_level(game.essential_data().level());
    answer.mutable_essential()->set_trophy(game.essential_data().trophy());
    *answer.mutable_plunder_army_data() = game.army_data();
    AddAlliance(visit, answer);
    return Yes;
}

}  // namespace

const Subject desks::Rankings = {{
    {eCTS_RANK_REQUEST_RANK_EVENT, On(Rank)},
    {eCTS_FRIEND_GET_USER_MORE_INFO, On(TellMoreInfo)},
}};
