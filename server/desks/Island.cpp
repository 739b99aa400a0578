#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "server/Desk.h"
#include "server/Purse.h"
#include "server/SavedIsland.h"

using namespace GameProto;
using namespace purse;
using namespace saved_island;
using enum NetAPIDef::Id;

namespace {

void UpdateObjects(Login_data& game, const Update_object_event& event)
{
    for (const Coord_data& gone : event.remove_coord()) {
        Grid_data* cell = CellAt(game, gone.coord());
        if (cell && cell->entity().id() == gone.id()) cell->clear_entity();
    }
    for (const Add_object_info& object : event.add_object()) Place(game, object);
    for (const Monster_data& monster : event.add_monster()) AddMonster(game, monster);
    for (const Map_object_data& ball : event.add_floating()) AddLootBall(game, ball);
}

bool IsSameBall(const Map_object_data& a, const Map_object_data& b)
{
    return std::ranges::equal(a.include_objects(), b.include_objects(), [](const auto& one, const auto& other) {
        return one.id() == other.id() && one.remain_amount() == other.remain_amount() &&
               one.shop_id() == other.shop_id() && one.status() == other.status();
    });
}

// Finds the loot ball that the client means; -1 if there is none. The balls may have another order here than at the
// client, so the client also sends the ball's content. The place only decides among balls with the same content.
int BallMeant(const google::protobuf::RepeatedPtrField<Map_object_data>& balls, const Update_floating_event& event)
{
    int place = event.index() < uint32_t(balls.size()) ? int(event.index()) : -1;
    if (!event.has_floating_object() || (place >= 0 && IsSameBall(balls[place], event.floating_object()))) return place;
    auto same = std::ranges::find_if(balls, [&](const auto& one) { return IsSameBall(one, event.floating_object()); });
    return same == balls.end() ? -1 : int(same - balls.begin());
}

Game_common_status UpdateLootBalls(Login_data& game, const Update_floating_event& event)
{
    auto& balls = *game.mutable_game_data()->mutable_camp_data()->mutable_floating();
    if (event.type() == UPDATE_FLOATING_TYPE_ADD) {
        AddLootBall(game, event.floating_object());
        return GAME_COMMON_STATUS_SUCCESS;
    }
    int place = BallMeant(balls, event);
    if (place < 0) return GAME_COMMON_STATUS_UPDATE_FLOATING_ERROR;
    if (event.type() == UPDATE_FLOATING_TYPE_DELETE) {
        balls.erase(balls.begin() + place);
    } else {
        auto& inside = *balls[place].mutable_include_objects();
        // The client sends the highest index first, so the others stay valid.
        for (uint32_t index : event.remove_included_objects()) {
            if (index < uint32_t(inside.size())) inside.erase(inside.begin() + index);
        }
    }
    UpdateObjects(game, event.update_object());
    return GAME_COMMON_STATUS_SUCCESS;
}

void UpdateTerrain(Login_data& game, const Update_terrain_event& event)
{
    for (const Update_terrain_info& change : event.list()) {
        Grid_data* cell = CellAt(game, change.coord());
        if (!cell) continue;
        if (change.type() & UPDATE_TERRAIN_TYPE_STATE) cell->set_state(change.state());
        if (change.type() & UPDATE_TERRAIN_TYPE_LEVEL) cell->set_dead_level(change.dead_level());
        if (change.type() & UPDATE_TERRAIN_TYPE_CURE_COUNT) cell->set_cure_count(change.cure_count());
    }
}

void UnlockArea(Login_data& game, const Unlock_foggy_event& event) { saved_island::Unlock(game, int32_t(event.id())); }

void UnlockObject(Login_data& game, const Unlock_object_event& event)
{
    AddMaterial(game, event.material().data_type(), event.material().count());
    Grid_data* cell = CellAt(game, event.coord());
    if (cell && cell->has_entity()) cell->mutable_entity()->set_status(MAP_OBJECT_STATUS_NORMAl);
}

void TakeDailyChest(Login_data& game, const Get_daily_box_event& event)
{
    Place(game, event.object());
    Treasure_box_info& next = *game.mutable_game_data()->mutable_treasure_data()->mutable_daily_box();
    next.set_box_id(event.next_box_id());
    next.set_config_index(event.next_config_index());
    next.set_status(TREASURE_BOX_STATUS_WAIT);
    next.set_finish_time(event.finish_time());
}

}  // namespace

const Subject desks::Island = {{
    {eCTS_GAMESER_UPDATE_OBJECT, On(UpdateObjects)},
    {eCTS_GAMESER_UPDATE_FLOATING, On(UpdateLootBalls)},
    {eCTS_GAMESER_UPDATE_TERRAIN_STATE, On(UpdateTerrain)},
    {eCTS_GAMESER_UNLOCK_FOGGY, On(UnlockArea)},
    {eCTS_GAMESER_UNLOCK_PAY_BOX, On(UnlockObject)},
    {eCTS_GAMESER_GET_DAILY_BOX, On(TakeDailyChest)},
}};
