#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "server/Desk.h"
#include "server/SavedLists.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

void Army(Login_data& game, const Plunder_army_data& army) { *game.mutable_army_data() = army; }

void RaidedCells(Login_data& game, const Plunder_del_dark& event)
{
    RemoveIf(*game.mutable_plunder_data()->mutable_coord_list(), [&](const Coord& dark) {
        return std::any_of(event.coord_list().begin(), event.coord_list().end(),
                           [&](const Coord& cured) { return cured.x() == dark.x() && cured.y() == dark.y(); });
    });
}

}  // namespace

const Subject desks::Raids = {{
    {eCTS_GAMESER_UPDATE_ARMY_INFO, On(Army)},
    {eCTS_GAMESER_DEL_DARK_COORD, On(RaidedCells)},
}};
