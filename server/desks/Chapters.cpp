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

Chapter_info& InfoOf(Login_data& game, uint32_t level)
{
    auto& chapters = *game.mutable_game_data()->mutable_chapter_data();
    auto known = std::ranges::find(chapters, level, [](const Chapter_data& one) { return one.level(); });
    Chapter_data& chapter = known == chapters.end() ? *chapters.Add() : *known;
    chapter.set_level(level);
    return *chapter.mutable_info();
}

void EnterChapter(Visit& visit, const Start_level_event& event)
{
    AddStamina(visit.game, -int64_t(event.need_ap_count()));
    bool goesOn = event.exit_halfway_count() > 0;  // the run is resumed, and the gems found in it so far still count
    if (!goesOn) InfoOf(visit.game, event.level()).set_get_diamond_count(0);
}

// The island's total of stars grows only by those beyond the player's best result in this chapter.
void FinishChapter(Login_data& game, const Finish_level_event& event)
{
    Chapter_info& info = InfoOf(game, event.level());
    Camp_data& island = *game.mutable_game_data()->mutable_camp_data();
    uint32_t stars = info.star_count();
    info = event.chapter_info();
    island.set_star(island.star() + std::max(info.star_count(), stars) - stars);

    AddDiamonds(game, -int64_t(event.spend_diamond()));
    for (const Map_object_data& ball : event.floating_list()) AddLootBall(game, ball);
    if (!event.config_index()) return;  // the player got no chest
    auto& chests = *game.mutable_game_data()->mutable_treasure_data()->mutable_level_box()->mutable_box_list();
    auto free = std::find_if(chests.begin(), chests.end(), [](const Treasure_box_info& one) { return one.is_empty(); });
    Treasure_box_info& chest = free == chests.end() ? *chests.Add() : *free;
    chest.Clear();
    chest.set_box_id(event.box_id());
    chest.set_config_index(event.config_index());
    chest.set_status(TREASURE_BOX_STATUS_LOCK);
}

// Adds what was found in a chapter. The gems found in one run are counted, because they are limited.
void AddChapterGain(Login_data& game, const Level_add_data_event& event)
{
    AddMaterial(game, event.type(), event.add_value());
    if (event.type() != DATA_TYPE_DIAMOND) return;
    Chapter_info& info = InfoOf(game, event.level());
    info.set_get_diamond_count(info.get_diamond_count() + event.add_value());
}

void UnlockOrOpenChest(Login_data& game, const Act_level_treasure_box_event& event)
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
    event.place() == BOX_LAY_PLACE_CAMP ? Place(game, event.object()) : AddLootBall(game, event.object().object());
}

}  // namespace

const Subject desks::Chapters = {{
    {eCTS_GAMESER_ENTER_LEVEL, On(EnterChapter)},
    {eCTS_GAMESER_FINISH_LEVEL, On(FinishChapter)},
    {eCTS_GAMESER_LEVEL_ADD_DATA, On(AddChapterGain)},
    {eCTS_GAMESER_ACT_TREASURE_BOX, On(UnlockOrOpenChest)},
}};
