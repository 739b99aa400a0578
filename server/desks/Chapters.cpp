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

}  // namespace

const Subject desks::Chapters = {{
    {eCTS_GAMESER_ENTER_LEVEL, On(EnterChapter)},
    {eCTS_GAMESER_FINISH_LEVEL, On(FinishChapter)},
    {eCTS_GAMESER_LEVEL_ADD_DATA, On(ChapterGain)},
    {eCTS_GAMESER_ACT_TREASURE_BOX, On(ChapterChest)},
}};
