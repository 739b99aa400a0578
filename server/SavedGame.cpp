#include "server/SavedGame.h"

#include <network.pb.h>

#include <set>

#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/TaskRows.h"
#include "server/Purse.h"
#include "server/SavedIsland.h"
#include "server/SavedLists.h"

using namespace GameProto;
using namespace saved_island;

Login_data SavedGame::New(const Camp_data& island)
{
    Login_data data;
    // Some parts are created without any content, because clients tell an empty part from a missing one.
    data.mutable_plunder_data();
    data.mutable_army_data();
    data.mutable_vip_data();

    Player_data& player = *data.mutable_player_data();
    constexpr uint32_t avatar = 100, frame = 100;
    player.set_icon(avatar << 16 | frame);

    Essential_data& essential = *data.mutable_essential_data();
    essential.set_level(1);
    essential.set_coin(500);
    essential.set_stone(500);
    essential.set_diamond(100);

    Game_data& game = *data.mutable_game_data();
    game.set_limit_money(5000);
    game.set_limit_stone(5000);
    game.mutable_ap_data()->set_ap(30);
    game.mutable_treasure_data();
    game.mutable_attack_data();
    game.mutable_avatar_data();
    game.mutable_extend_data();

    *game.mutable_camp_data() = island;
    WakeMonsters(data);
    return data;
}

void SavedGame::BeginTasks(Login_data& game)
{
    auto& tasks = *game.mutable_game_data()->mutable_camp_data()->mutable_task_data();
    if (!tasks.empty()) return;
    std::set<int32_t> later;
    for (const TaskData* row : TableDataMgr::GetAllTaskDatas()) later.insert(row->nextTask);
    for (const TaskData* row : TableDataMgr::GetAllTaskDatas()) {
        bool isOnIsland = row->level == 0;
        if (!isOnIsland || later.contains(row->id)) continue;
        Task_data& first = *tasks.Add();
        first.set_id(uint32_t(row->id));
        if (const MapObjectData* reward = row->reward.GetOutputResult()) first.set_reward(uint32_t(reward->id));
    }
}

void SavedGame::BeginHandbook(Login_data& game)
{
    auto& known = *game.mutable_game_data()->mutable_sign_data();
    if (!known.empty()) return;
    for (const Grid_data& cell : game.game_data().camp_data().grid()) {
        const MapObjectData* row = TableDataMgr::GetSingleMapObjectData(int32_t(cell.entity().id()));
        bool isMet = row && row->illustration && cell.state() == GRID_STATE_UNLOCK_AND_CURED;
        if (isMet) EntryOf(known, cell.entity().id()).set_is_view(true);
    }
}

void SavedGame::UpdateLand(Login_data& game, const Camp_data& map)
{
    auto& cells = *game.mutable_game_data()->mutable_camp_data()->mutable_grid();
    if (cells.size() != map.grid_size()) return;  // the island was begun on another map
    for (int i = 0; i < cells.size(); i++) {
        const Grid_data& first = map.grid(i);
        uint32_t lock = cells[i].seallock_id();
        if (lock && lock == first.seallock_id()) cells[i] = first;
        // Opened on an older map, where it was dead. Land that raiders or evil monsters have darkened has the level 1.
        bool livesToday = !lock && first.seallock_id() && !first.dead_level();
        if (!livesToday || cells[i].state() != GRID_STATE_UNLOCK_AND_DEAD || cells[i].dead_level() < 2) continue;
        cells[i].set_state(GRID_STATE_UNLOCK_AND_CURED);
        cells[i].clear_dead_level();
        cells[i].clear_cure_count();
    }
}

void SavedGame::Give(Login_data& game, const google::protobuf::RepeatedPtrField<Common_item>& rewards, bool isPaid)
{
    Map_object_data ball;
    for (const Common_item& reward : rewards) {
        auto* add = isPaid ? &purse::AddBeyondLimit : &purse::AddMaterial;
        add(game, int32_t(reward.id()), reward.count());
        if (!TableDataMgr::GetSingleMapObjectData(int32_t(reward.id()))) continue;
        for (uint32_t i = 0; i < reward.count(); i++) ball.add_include_objects()->set_id(reward.id());
    }
    if (ball.include_objects_size()) AddLootBall(game, ball);
}

Shop_list_data& SavedGame::ShopOf(Login_data& game, Shop_type type)
{
    auto& shops = *game.mutable_game_data()->mutable_shop_data()->mutable_list_data();
    auto found = std::find_if(shops.begin(), shops.end(), [&](const auto& one) { return one.type() == type; });
    Shop_list_data& shop = found == shops.end() ? *shops.Add() : *found;
    shop.set_type(type);
    return shop;
}
