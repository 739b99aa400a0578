#include "server/SavedGame.h"

#include <network.pb.h>

#include <set>

#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "game/tables/CommonRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/tables/TaskRows.h"
#include "server/Purse.h"
#include "server/SavedIsland.h"
#include "server/SavedLists.h"

using namespace GameProto;
using namespace purse;
using namespace saved_island;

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

// In gems, as the table of constants has it.
int64_t PriceOf(int32_t constant)
{
    const ConstValue* price = TableDataMgr::GetSingleConstValue(constant);
    return price ? price->value : 0;
}

void BaseInfo(Login_data& game, const Modify_base_info_event& event)
{
    Player_data& player = *game.mutable_player_data();
    if (!event.name().empty()) player.set_name(event.name());
    if (event.icon()) player.set_icon(event.icon());
    if (!event.pay_flag()) return;
    if (player.change_name_count() > 0) AddDiamonds(game, -PriceOf(1301));  // the first one is free
    player.set_change_name_count(player.change_name_count() + 1);
}

void Avatars(Login_data& game, const Avatar_event& event)
{
    Avatar_data& avatars = *game.mutable_game_data()->mutable_avatar_data();
    for (const Avatar_request& change : event.list()) {
        auto& list = change.type() == ICON_TYPE_FRAME ? *avatars.mutable_frame_data() : *avatars.mutable_index_data();
        EntryOf(list, change.data().id()) = change.data();
    }
}

void Objects(Login_data& game, const Update_object_event& event)
{
    for (const Coord_data& gone : event.remove_coord()) {
        Grid_data* cell = CellAt(game, gone.coord());
        if (cell && cell->entity().id() == gone.id()) cell->clear_entity();
    }
    for (const Add_object_info& object : event.add_object()) Place(game, object);
    for (const Monster_data& monster : event.add_monster()) AddMonster(game, monster);
    for (const Map_object_data& ball : event.add_floating()) AddLootBall(game, ball);
}

void LootBalls(Login_data& game, const Update_floating_event& event)
{
    auto& balls = *game.mutable_game_data()->mutable_camp_data()->mutable_floating();
    if (event.type() == UPDATE_FLOATING_TYPE_ADD) return AddLootBall(game, event.floating_object());
    if (event.index() >= uint32_t(balls.size())) return;
    if (event.type() == UPDATE_FLOATING_TYPE_DELETE) {
        balls.erase(balls.begin() + event.index());
    } else {
        auto& inside = *balls[int(event.index())].mutable_include_objects();
        for (uint32_t place : event.remove_included_objects()) {
            if (place < uint32_t(inside.size())) inside.erase(inside.begin() + place);
        }
    }
    Objects(game, event.update_object());
}

void Terrain(Login_data& game, const Update_terrain_event& event)
{
    for (const Update_terrain_info& change : event.list()) {
        Grid_data* cell = CellAt(game, change.coord());
        if (!cell) continue;
        if (change.type() & UPDATE_TERRAIN_TYPE_STATE) cell->set_state(change.state());
        if (change.type() & UPDATE_TERRAIN_TYPE_LEVEL) cell->set_dead_level(change.dead_level());
        if (change.type() & UPDATE_TERRAIN_TYPE_CURE_COUNT) cell->set_cure_count(change.cure_count());
    }
}

void UnlockArea(Login_data& game, const Unlock_foggy_event& event)
{
    const MapUnlockData* row = TableDataMgr::GetSingleMapUnlockData(int32_t(event.id()));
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

void Unlock(Login_data& game, const Unlock_object_event& event)
{
    AddMaterial(game, event.material().data_type(), event.material().count());
    Grid_data* cell = CellAt(game, event.coord());
    if (cell && cell->has_entity()) cell->mutable_entity()->set_status(MAP_OBJECT_STATUS_NORMAl);
}

void Materials(Login_data& game, const Update_material_event& event)
{
    for (const Update_material& change : event.list()) AddMaterial(game, change.data_type(), change.count());
}

void Monsters(Login_data& game, const Update_monster_event& event)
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

void Built(Login_data& game, const Monster_built_event& event)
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
        WithMonster(game, sleeper.identity(), [&](Monster_data& m) { m.set_ap(uint32_t(std::max(sleeper.ap(), 0))); });
        if (!sleeper.flag()) continue;
        RemoveIf(*home.mutable_monster_list(),
                 [&](const Monster_identity_data& inside) { return inside.only_id() == sleeper.identity().only_id(); });
    }
}

void ActionPoints(Login_data& game, const AP_act_event& event)
{
    if (event.type() != AP_ACT_TYPE_USE_DIAMOND_BUY_AP) return;
    AP_data& stamina = *game.mutable_game_data()->mutable_ap_data();
    stamina.set_ap(stamina.ap() + event.count());
    AddDiamonds(game, -PriceOf(405) * event.count());
}

void EnterChapter(Login_data& game, const Start_level_event& event)
{
    AP_data& stamina = *game.mutable_game_data()->mutable_ap_data();
    stamina.set_ap(uint32_t(Changed(stamina.ap(), -int64_t(event.need_ap_count()))));
}

void FinishChapter(Login_data& game, const Finish_level_event& event)
{
    auto& chapters = *game.mutable_game_data()->mutable_chapter_data();
    auto chapter = std::find_if(chapters.begin(), chapters.end(),
                                [&](const Chapter_data& one) { return one.level() == event.level(); });
    Chapter_data& finished = chapter == chapters.end() ? *chapters.Add() : *chapter;
    finished.set_level(event.level());
    *finished.mutable_info() = event.chapter_info();

    AddDiamonds(game, -int64_t(event.spend_diamond()));
    for (const Map_object_data& ball : event.floating_list()) AddLootBall(game, ball);
    if (!event.config_index()) return;
    auto& chests = *game.mutable_game_data()->mutable_treasure_data()->mutable_level_box()->mutable_box_list();
    auto free = std::find_if(chests.begin(), chests.end(), [](const Treasure_box_info& one) { return one.is_empty(); });
    Treasure_box_info& chest = free == chests.end() ? *chests.Add() : *free;
    chest.Clear();
    chest.set_box_id(event.box_id());
    chest.set_config_index(event.config_index());
    chest.set_status(TREASURE_BOX_STATUS_LOCK);
}

void ChapterGain(Login_data& game, const Level_add_data_event& event)
{
    AddMaterial(game, event.type(), event.add_value());
}

void ChapterChest(Login_data& game, const Act_level_treasure_box_event& event)
{
    auto& chests = *game.mutable_game_data()->mutable_treasure_data()->mutable_level_box()->mutable_box_list();
    if (event.index() >= uint32_t(chests.size())) return;
    Treasure_box_info& chest = chests[int(event.index())];
    if (event.type() == ACT_TREASURE_BOX_TYPE_UNLOCK) {
        chest.set_status(TREASURE_BOX_STATUS_WAIT);
        chest.set_finish_time(event.finish_time());
        return;
    }
    chest.Clear();
    chest.set_is_empty(true);
    AddDiamonds(game, -int64_t(event.diamond_count()));
    Place(game, event.object());
}

void DailyChest(Login_data& game, const Get_daily_box_event& event)
{
    Place(game, event.object());
    Treasure_box_info& next = *game.mutable_game_data()->mutable_treasure_data()->mutable_daily_box();
    next.set_box_id(event.next_box_id());
    next.set_config_index(event.next_config_index());
    next.set_status(TREASURE_BOX_STATUS_WAIT);
    next.set_finish_time(event.finish_time());
}

void NewTask(Login_data& game, const Create_task_event& event)
{
    auto& tasks = *game.mutable_game_data()->mutable_camp_data()->mutable_task_data();
    RemoveIf(tasks, [&](const Task_data& task) { return task.id() == event.old_id(); });
    EntryOf(tasks, event.next_data().id()) = event.next_data();
}

void TaskProgress(Login_data& game, const Change_task_event& event)
{
    auto& tasks = *game.mutable_game_data()->mutable_camp_data()->mutable_task_data();
    Task_data& task = EntryOf(tasks, event.id());
    task.set_finish_count(task.finish_count() +
                          event.add_count());  // wraps: a count that falls comes as one that rises
}

void TaskDone(Login_data& game, const Complete_task_event& event)
{
    Camp_data& island = *game.mutable_game_data()->mutable_camp_data();
    EntryOf(*island.mutable_task_data(), event.id()).set_is_completed(true);
    island.set_star(island.star() + 1);
    AddDiamonds(game, -int64_t(event.diamond_count()));
    if (event.has_reward_object()) Place(game, event.reward_object());
    if (event.has_reward_floating()) AddLootBall(game, event.reward_floating());
}

// The price that a row asked before this purchase was counted.
template <class Row>
void Pay(Login_data& game, const Row* row, uint32_t purchases)
{
    if (row && purchases > 0) AddMaterial(game, row->currency, -int64_t(row->PriceAfter(int32_t(purchases) - 1)));
}

void PayInShop(Login_data& game, Shop_type type, const Shop_item_data& item)
{
    auto id = int32_t(item.id());
    switch (type) {
        case BUILDING_SHOP:
            return Pay(game, TableDataMgr::GetSingleBuildShopData(id), item.buy_count());
        case TIMED_SHOP:
            return Pay(game, TableDataMgr::GetSingleTimedShopData(id), item.buy_count());
        default:
            return Pay(game, TableDataMgr::GetSingleShopData(id), item.buy_count());
    }
}

// Some buildings grow dearer together.
void RaiseRelated(Shop_list_data& shop, uint32_t id)
{
    const BuildShopData* row = TableDataMgr::GetSingleBuildShopData(int32_t(id));
    if (!row) return;
    for (int32_t other : row->increaseRelated) {
        if (uint32_t(other) == id || !TableDataMgr::GetSingleBuildShopData(other)) continue;
        Shop_item_data& related = EntryOf(*shop.mutable_shop_item(), uint32_t(other));
        related.set_buy_count(related.buy_count() + 1);
    }
}

Shop_list_data& ShopOf(Login_data& game, Shop_type type)
{
    auto& shops = *game.mutable_game_data()->mutable_shop_data()->mutable_list_data();
    auto found = std::find_if(shops.begin(), shops.end(), [&](const auto& one) { return one.type() == type; });
    Shop_list_data& shop = found == shops.end() ? *shops.Add() : *found;
    shop.set_type(type);
    return shop;
}

void Shop(Login_data& game, const Shop_event& event)
{
    Shop_list_data& shop = ShopOf(game, event.type());
    if (event.operate() == SHOP_CREATE_LIMIT) shop.clear_shop_item();
    if (event.operate() == SHOP_BUY) PayInShop(game, event.type(), event.data());

    if (event.has_data()) EntryOf(*shop.mutable_shop_item(), event.data().id()) = event.data();
    if (event.operate() == SHOP_BUY && event.type() == BUILDING_SHOP) RaiseRelated(shop, event.data().id());
    for (const Shop_act_data& act : event.object_list()) {
        if (act.has_item_data()) EntryOf(*shop.mutable_shop_item(), act.item_data().id()) = act.item_data();
        if (act.has_monster()) AddMonster(game, act.monster());
        if (!act.has_entity()) continue;
        Add_object_info bought;
        *bought.mutable_object() = act.entity();
        if (!act.floating_flag()) *bought.mutable_coord() = act.coord();
        Place(game, bought);
    }
}

void VipRewards(Login_data& game, const Receive_vip_reward_event& event)
{
    for (const Add_object_info& object : event.add_object()) Place(game, object);
    if (event.has_add_floating()) AddLootBall(game, event.add_floating());
    game.mutable_vip_data()->clear_reward_data();
}

void VipShopRefresh(Login_data& game, const Refresh_vip_shop_event& event)
{
    AddDiamonds(game, -int64_t(event.cost_mount()));
    *game.mutable_vip_data()->mutable_shop_data() = event.data();
}

void VipShopPurchase(Login_data& game, const Buy_vip_shop_article_event& event)
{
    auto& articles = *game.mutable_vip_data()->mutable_shop_data()->mutable_list();
    if (event.index() < uint32_t(articles.size())) {
        auto& article = articles[int(event.index())];
        article.set_sell_flag(true);
        const RandomShopData* row = TableDataMgr::GetSingleRandomShopData(int32_t(article.id()));
        if (row) AddMaterial(game, row->currency, -row->basePrice);
    }
    AddLootBall(game, event.data());
}

void HandbookEntry(Login_data& game, const Update_sign_event& event)
{
    EntryOf(*game.mutable_game_data()->mutable_sign_data(), event.id()).set_is_view(event.type() == ACT_SIGN_TYPE_VIEW);
}

void HandbookReward(Login_data& game, const Sign_reward_event& event)
{
    game.mutable_game_data()->mutable_extend_data()->add_sign_received_list(event.id());
    Map_object_data ball;
    for (const Common_item& reward : event.list()) {
        for (uint32_t i = 0; i < reward.count(); ++i) ball.add_include_objects()->set_id(reward.id());
    }
    if (ball.include_objects_size()) AddLootBall(game, ball);
}

void BagItems(Login_data& game, const Update_specail_item_event& event)
{
    Extend_data& extend = *game.mutable_game_data()->mutable_extend_data();
    for (const Common_item& gain : event.data_list()) {
        Common_item& item = EntryOf(*extend.mutable_bag(), gain.id());
        item.set_count(item.count() + gain.count());
        if (!event.limit()) continue;
        Common_item& today = EntryOf(*extend.mutable_limit()->mutable_list(), gain.id());
        today.set_count(today.count() + gain.count());
    }
}

// The new one waits in a loot ball until the player lets it out.
void Evolve(Login_data& game, const Evolve_monster_request& request)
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

void SpecialGoods(Login_data& game, const Buy_special_item_event& event)
{
    const VariableData* row = TableDataMgr::GetSingleVariableData(int32_t(event.item_id()));
    size_t offer = event.index();
    if (!row || offer >= std::min(row->cost.size(), row->lootNum.size())) return;
    AddDiamonds(game, -row->cost[offer]);
    Common_item& item = EntryOf(*game.mutable_game_data()->mutable_extend_data()->mutable_bag(), event.item_id());
    item.set_count(item.count() + uint32_t(row->lootNum[offer]));
}

void Army(Login_data& game, const Plunder_army_data& army) { *game.mutable_army_data() = army; }

void RaidedCells(Login_data& game, const Plunder_del_dark& event)
{
    RemoveIf(*game.mutable_plunder_data()->mutable_coord_list(), [&](const Coord& dark) {
        return std::any_of(event.coord_list().begin(), event.coord_list().end(),
                           [&](const Coord& cured) { return cured.x() == dark.x() && cured.y() == dark.y(); });
    });
}

void Picture(Login_data& game, const Update_third_party_avatar& event)
{
    game.mutable_player_data()->set_url_icon(event.url());
}

using Change = std::function<bool(Login_data&, std::string_view)>;

template <class Event>
Change On(void (*apply)(Login_data&, const Event&))
{
    return [apply](Login_data& game, std::string_view report) {
        auto event = Codec::Parse<Event>(report);
        if (event) apply(game, *event);
        return event.has_value();
    };
}

bool Tutorial(Login_data& game, std::string_view progress)
{
    game.mutable_game_data()->set_tutorial_data(std::string(progress));
    return true;
}

const std::unordered_map<int32_t, Change>& Changes()
{
    using enum NetAPIDef::Id;
    static const std::unordered_map<int32_t, Change> all = {
        {eCTS_GAMESER_MODIFY_BASE_INFO, On(BaseInfo)},     {eCTS_GAMESER_UPDATE_ARMY_INFO, On(Army)},
        {eCTS_GAMESER_UPDATE_SIGN, On(HandbookEntry)},     {eCTS_GAMESER_ACT_AP, On(ActionPoints)},
        {eCTS_GAMESER_ENTER_LEVEL, On(EnterChapter)},      {eCTS_GAMESER_FINISH_LEVEL, On(FinishChapter)},
        {eCTS_GAMESER_LEVEL_ADD_DATA, On(ChapterGain)},    {eCTS_GAMESER_UPDATE_OBJECT, On(Objects)},
        {eCTS_GAMESER_UPDATE_FLOATING, On(LootBalls)},     {eCTS_GAMESER_UPDATE_MONSTER, On(Monsters)},
        {eCTS_GAMESER_RENAME_MONSTER_NAME, On(Rename)},    {eCTS_GAMESER_MONSTER_COLLECT, On(Harvest)},
        {eCTS_GAMESER_MONSTER_BUILT, On(Built)},           {eCTS_GAMESER_MONSTER_ENTER_HOME, On(EnterHome)},
        {eCTS_GAMESER_MONSTER_EXIT_HOME, On(ExitHome)},    {eCTS_GAMESER_GET_DAILY_BOX, On(DailyChest)},
        {eCTS_GAMESER_ACT_TREASURE_BOX, On(ChapterChest)}, {eCTS_GAMESER_MONSTER_LAY_DOWN, On(LayDown)},
        {eCTS_GAMESER_DEL_DARK_COORD, On(RaidedCells)},    {eCTS_GAMESER_ACT_SHOP, On(Shop)},
        {eCTS_GAMESER_UPDATE_TERRAIN_STATE, On(Terrain)},  {eCTS_GAMESER_AVATAR_EVENT, On(Avatars)},
        {eCTS_GAMESER_UPDATE_MATERIAL, On(Materials)},     {eCTS_GAMESER_CREATE_NEW_TASK, On(NewTask)},
        {eCTS_GAMESER_UPDATE_TASK, On(TaskProgress)},      {eCTS_GAMESER_FINISH_TASK, On(TaskDone)},
        {eCTS_GAMESER_GET_VIP_REWARD, On(VipRewards)},     {eCTS_GAMESER_UPDATE_VIP_SHOP, On(VipShopRefresh)},
        {eCTS_GAMESER_BUY_VIP_SHOP, On(VipShopPurchase)},  {eCTS_GAMESER_SAVE_TUTORIAL, Tutorial},
        {eCTS_GAMESER_EVOLVE_MONSTER, On(Evolve)},         {eCTS_GAMESER_SET_URL_ICON, On(Picture)},
        {eCTS_GAMESER_UPDATE_SPECIAL_ITEM, On(BagItems)},  {eCTS_GAMESER_SIGN_REWARD, On(HandbookReward)},
        {eCTS_GAMESER_UNLOCK_PAY_BOX, On(Unlock)},         {eCTS_GAMESER_UNLOCK_FOGGY, On(UnlockArea)},
        {eCTS_GAMESER_BUY_SPECIAL_ITEM, On(SpecialGoods)},
    };
    return all;
}

}  // namespace

Login_data SavedGame::New(const Camp_data& island)
{
    Login_data data;
    data.mutable_plunder_data();
    data.mutable_army_data();
    data.mutable_vip_data();

    Player_data& player = *data.mutable_player_data();
    player.set_icon(100 << 16 | 100);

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
        if (row->level != 0 || later.contains(row->id)) continue;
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

void SavedGame::Give(Login_data& game, const google::protobuf::RepeatedPtrField<Common_item>& rewards)
{
    Map_object_data ball;
    for (const Common_item& reward : rewards) {
        AddMaterial(game, int32_t(reward.id()), reward.count());
        if (!TableDataMgr::GetSingleMapObjectData(int32_t(reward.id()))) continue;
        for (uint32_t i = 0; i < reward.count(); i++) ball.add_include_objects()->set_id(reward.id());
    }
    if (ball.include_objects_size()) AddLootBall(game, ball);
}

void SavedGame::AddMaterial(Login_data& game, int32_t type, int64_t count) { purse::AddMaterial(game, type, count); }

bool SavedGame::OpenFirstPaidArea(Login_data& game)
{
    constexpr uint32_t first = 501;
    const auto& cells = game.game_data().camp_data().grid();
    if (std::ranges::find(cells, first, &Grid_data::seallock_id) == cells.end()) return false;
    Unlock_foggy_event event;
    event.set_id(first);
    UnlockArea(game, event);
    return true;
}

void SavedGame::AddPaidGoods(Login_data& game, int32_t purchase)
{
    const PurchaseData* row = TableDataMgr::GetSinglePurchaseData(purchase);
    if (!row) return;
    AddVipPoints(game, row->vipExp);
    if (row->unlock > 0) {
        Unlock_foggy_event area;
        area.set_id(uint32_t(row->unlock));
        return UnlockArea(game, area);
    }
    AddDiamonds(game, row->diamondCount);
    Map_object_data ball;
    for (size_t i = 0; i + 1 < row->reward.size(); i += 2) {
        for (int32_t k = 0; k < row->reward[i + 1]; k++) ball.add_include_objects()->set_id(uint32_t(row->reward[i]));
    }
    if (ball.include_objects_size()) AddLootBall(game, ball);
    Shop_item_data& item = EntryOf(*ShopOf(game, DIAMOND_SHOP).mutable_shop_item(), uint32_t(purchase));
    item.set_buy_count(item.buy_count() + 1);
}

bool SavedGame::Concerns(int32_t cmd) { return Changes().contains(cmd); }

bool SavedGame::Apply(Login_data& game, int32_t cmd, std::string_view report)
{
    return Changes().at(cmd)(game, report);
}
