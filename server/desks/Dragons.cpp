#include "server/desks/Dragons.h"

#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "server/Desk.h"
#include "server/Purse.h"
#include "server/SavedIsland.h"
#include "server/SavedLists.h"

using namespace GameProto;
using namespace purse;
using namespace saved_island;
using enum NetAPIDef::Id;

namespace {

template <class F>
void WithMonster(Login_data& game, const Monster_identity_data& identity, F change)
{
    for (Monster_id_data& kind : *game.mutable_game_data()->mutable_monster_list()) {
        for (Monster_data& monster : *kind.mutable_list()) {
            if (monster.identity().only_id() == identity.only_id()) return change(monster);
        }
    }
}

void UpdateMonsters(Login_data& game, const Update_monster_event& event)
{
    for (const Remove_monster_data& gone : event.remove()) RemoveMonster(game, gone.identity());
    for (const Monster_data& monster : event.add_monster()) AddMonster(game, monster);
    for (const Add_object_info& object : event.add_object()) Place(game, object);
    for (const Map_object_data& ball : event.add_floating()) AddLootBall(game, ball);
}

void Rename(Login_data& game, const Monster_rename_event& event)
{
    WithMonster(game, event.identity(), [&](Monster_data& monster) { monster.set_name(event.name()); });
}

void Harvest(Login_data& game, const Monster_collect_event& event)
{
    WithMonster(game, event.identity(), [&](Monster_data& monster) {
        monster.set_ap(uint32_t(Changed(monster.ap(), -int64_t(event.remove_ap()))));
        monster.set_mount_id(event.mount_id());
    });
    for (const Coord& gone : event.remove_coord()) Remove(game, gone);
    for (const Add_object_info& object : event.target_object()) Place(game, object);
}

void LayDown(Login_data& game, const Monster_lay_down_event& event)
{
    WithMonster(game, event.identity(), [](Monster_data& monster) { monster.clear_mount_id(); });
    for (const Add_object_info& object : event.add_object()) Place(game, object);
    for (const Map_object_data& ball : event.add_floating()) AddLootBall(game, ball);
}

void FinishBuilding(Login_data& game, const Monster_built_event& event)
{
    AddDiamonds(game, -int64_t(event.diamond_count()));
    if (Grid_data* cell = CellAt(game, event.coord())) *cell->mutable_entity() = event.new_building();
    for (const Change_monster_ap& builder : event.monster_list()) {
        WithMonster(game, builder.identity(),
                    [&](Monster_data& monster) { monster.set_ap(uint32_t(Changed(monster.ap(), builder.ap()))); });
    }
}

void EnterHome(Login_data& game, const Monster_enter_home_event& event)
{
    Grid_data* cell = CellAt(game, event.coord());
    if (!cell) return;
    Resting_building_data& home = *cell->mutable_entity()->mutable_building_data();
    home.set_timestamp(event.timestamp());
    home.mutable_monster_list()->MergeFrom(event.monster_list());
}

void ExitHome(Login_data& game, const Monster_exit_home_event& event)
{
    AddDiamonds(game, -int64_t(event.diamond_count()));
    Grid_data* cell = CellAt(game, event.coord());
    if (!cell) return;
    Resting_building_data& home = *cell->mutable_entity()->mutable_building_data();
    home.set_timestamp(event.timestamp());
    for (const Change_monster_ap& sleeper : event.monster_list()) {
        // Here `ap` is the new value, not a change as in FinishBuilding.
        WithMonster(game, sleeper.identity(), [&](Monster_data& m) { m.set_ap(uint32_t(std::max(sleeper.ap(), 0))); });
        if (!sleeper.flag()) continue;
        RemoveIf(*home.mutable_monster_list(),
                 [&](const Monster_identity_data& inside) { return inside.only_id() == sleeper.identity().only_id(); });
    }
}

}  // namespace

void dragons::Evolve(Login_data& game, const Evolve_monster_request& request)
{
    for (const Remove_monster_data& gone : request.remove_monster()) RemoveMonster(game, gone.identity());
    auto& bag = *game.mutable_game_data()->mutable_extend_data()->mutable_bag();
    for (const Common_item& spent : request.remove_material()) {
        Common_item& item = EntryOf(bag, spent.id());
        item.set_count(item.count() - std::min(item.count(), spent.count()));
    }
    Map_object_data ball;
    ball.add_include_objects()->set_id(request.has_add_monster() ? request.add_monster().identity().monster_id()
                                                                 : request.add_material());
    AddLootBall(game, ball);
}

const Subject desks::Dragons = {{
    {eCTS_GAMESER_UPDATE_MONSTER, On(UpdateMonsters)},
    {eCTS_GAMESER_RENAME_MONSTER_NAME, On(Rename)},
    {eCTS_GAMESER_MONSTER_COLLECT, On(Harvest)},
    {eCTS_GAMESER_MONSTER_LAY_DOWN, On(LayDown)},
    {eCTS_GAMESER_MONSTER_BUILT, On(FinishBuilding)},
    {eCTS_GAMESER_MONSTER_ENTER_HOME, On(EnterHome)},
    {eCTS_GAMESER_MONSTER_EXIT_HOME, On(ExitHome)},
    {eCTS_GAMESER_EVOLVE_MONSTER, On(dragons::Evolve)},
}};
