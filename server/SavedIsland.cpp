#include "server/SavedIsland.h"

#include <network.pb.h>

#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/SavedLists.h"

using namespace GameProto;

namespace saved_island {

Grid_data* CellAt(Login_data& game, const Coord& coord)
{
    Camp_data& island = *game.mutable_game_data()->mutable_camp_data();
    if (coord.x() >= island.map_size().width() || coord.y() >= island.map_size().height()) return nullptr;
    return island.mutable_grid(int(coord.y() + coord.x() * island.map_size().height()));
}

bool IsLocked(const Login_data& game, int32_t area)
{
    const auto& cells = game.game_data().camp_data().grid();
    return std::ranges::find(cells, uint32_t(area), &Grid_data::seallock_id) != cells.end();
}

void Unlock(Login_data& game, int32_t area)
{
    const MapUnlockData* row = TableDataMgr::GetSingleMapUnlockData(area);
    if (!row) return;
    for (size_t i = 0; i + 1 < row->area.size(); i += 2) {
        Coord coord;
        coord.set_x(uint32_t(row->area[i]));
        coord.set_y(uint32_t(row->area[i + 1]));
        Grid_data* cell = CellAt(game, coord);
        if (!cell) continue;
        cell->set_seallock_id(0);
        cell->set_state(cell->dead_level() ? GRID_STATE_UNLOCK_AND_DEAD : GRID_STATE_UNLOCK_AND_CURED);
    }
}

void AddLootBall(Login_data& game, const Map_object_data& ball)
{
    *game.mutable_game_data()->mutable_camp_data()->add_floating() = ball;
}

void Place(Login_data& game, const Add_object_info& placed)
{
    if (!placed.has_coord()) return AddLootBall(game, placed.object());
    if (Grid_data* cell = CellAt(game, placed.coord())) *cell->mutable_entity() = placed.object();
}

void Remove(Login_data& game, const Coord& coord)
{
    if (Grid_data* cell = CellAt(game, coord)) cell->clear_entity();
}

void AddMonster(Login_data& game, const Monster_data& monster)
{
    auto& kinds = *game.mutable_game_data()->mutable_monster_list();
    for (Monster_id_data& kind : kinds) {
        if (kind.monster_id() != monster.identity().monster_id()) continue;
        *kind.add_list() = monster;
        return;
    }
    Monster_id_data& kind = *kinds.Add();
    kind.set_monster_id(monster.identity().monster_id());
    *kind.add_list() = monster;
}

void WakeMonsters(Login_data& game)
{
    uint32_t number = 0;
    for (Grid_data& cell : *game.mutable_game_data()->mutable_camp_data()->mutable_grid()) {
        const auto* attributes = TableDataMgr::GetSingleMonsterAttributesData(int32_t(cell.entity().id()));
        if (!attributes) continue;
        Monster_data monster;
        monster.mutable_identity()->set_monster_id(cell.entity().id());
        monster.mutable_identity()->set_only_id(++number);
        monster.set_ap(uint32_t(attributes->ap));
        AddMonster(game, monster);
        cell.clear_entity();
    }
}

void RemoveMonster(Login_data& game, const Monster_identity_data& identity)
{
    for (Monster_id_data& kind : *game.mutable_game_data()->mutable_monster_list()) {
        RemoveIf(*kind.mutable_list(),
                 [&](const Monster_data& monster) { return monster.identity().only_id() == identity.only_id(); });
    }
}

}  // namespace saved_island
