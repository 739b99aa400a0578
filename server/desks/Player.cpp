#include <network.pb.h>

#include "engine/core/Text.h"
#include "game/net/NetAPIDef.h"
#include "game/tables/ConstValueMgr.h"
#include "server/Desk.h"
#include "server/desks/Raids.h"
#include "server/Purse.h"
#include "server/SavedLists.h"

using namespace GameProto;
using namespace purse;
using enum NetAPIDef::Id;

namespace {

// Ends waits for chests and for the alliance shop's new goods that are longer than a week. They were stored before the
// server's clock was set back.
void EndImpossibleWaits(Game_data& game, int64_t now)
{
    const auto latest = uint64_t(now + 7 * 86400);
    auto check = [latest](Treasure_box_info& chest) {
        if (chest.finish_time() > latest) chest.clear_finish_time();
    };
    Treasure_data& chests = *game.mutable_treasure_data();
    check(*chests.mutable_daily_box());
    for (Treasure_box_info& chest : *chests.mutable_level_box()->mutable_box_list()) check(chest);
    if (game.extend_data().alliance_shop().next_refresh_time() > latest) {
        game.mutable_extend_data()->mutable_alliance_shop()->clear_next_refresh_time();
    }
}

void TellGame(Visit& visit, Login_data& answer)
{
    EndImpossibleWaits(*visit.game.mutable_game_data(), visit.now);
    raids::RaidWhileAway(visit);
    answer = visit.game;
    answer.mutable_game_data()->set_limit_money(uint32_t(Capacity(visit.game, MATERIAL_MONEY)));
    answer.mutable_game_data()->set_limit_stone(uint32_t(Capacity(visit.game, MATERIAL_STONE)));
}

// The few values that a client needs when it still has the game in memory.
void TellSaveIndex(Visit& visit, Login_data& answer)
{
    raids::RaidWhileAway(visit);
    const Login_data& game = visit.game;
    answer.set_data_save_index(game.data_save_index());
    *answer.mutable_essential_data() = game.essential_data();
    *answer.mutable_plunder_data() = game.plunder_data();
    *answer.mutable_vip_data() = game.vip_data();
}

void TellDiamondsSpent(const Login_data& game, Response_cost_diamond_total& answer)
{
    answer.set_total(game.cost_diamond_total());
}

// Accepts every identity card without checking it, and stores its date of birth.
int32_t AcceptIdCard(Visit& visit, const Id_card_cert_event& event)
{
    constexpr size_t birthday = 6;
    if (event.id_card().size() < birthday) return No;
    visit.database.Run("REPLACE INTO identities VALUES (?, ?)", visit.user, event.id_card().substr(birthday, 8));
    return Yes;
}

void ChangeBaseInfo(Login_data& game, const Modify_base_info_event& event)
{
    Player_data& player = *game.mutable_player_data();
    constexpr size_t longestName = 100;  // in bytes; the game's own client allows fewer
    if (!event.name().empty()) player.set_name(engine::text::LimitBytes(event.name(), longestName));
    if (event.icon()) player.set_icon(event.icon());
    if (!event.pay_flag()) return;
    if (player.change_name_count() > 0) AddDiamonds(game, -ConstValueMgr::Constant(1301));  // the first change is free
    player.set_change_name_count(player.change_name_count() + 1);
}

void UpdateAvatars(Login_data& game, const Avatar_event& event)
{
    Avatar_data& avatars = *game.mutable_game_data()->mutable_avatar_data();
    for (const Avatar_request& change : event.list()) {
        auto& list = change.type() == ICON_TYPE_FRAME ? *avatars.mutable_frame_data() : *avatars.mutable_index_data();
        EntryOf(list, change.data().id()) = change.data();
    }
}

void SetPicture(Login_data& game, const Update_third_party_avatar& event)
{
    game.mutable_player_data()->set_url_icon(engine::text::LimitBytes(event.url(), 1000));
}

void ChangeMaterials(Login_data& game, const Update_material_event& event)
{
    for (const Update_material& change : event.list()) AddMaterial(game, change.data_type(), change.count());
}

void BuyStamina(Visit& visit, const AP_act_event& event)
{
    if (event.type() != AP_ACT_TYPE_USE_DIAMOND_BUY_AP) return;
    AddStamina(visit.game, event.count());
    AddDiamonds(visit.game, -int64_t(ConstValueMgr::Constant(405)) * event.count());
}

// What the player was given today of items with a daily limit.
Bag_limit_data& GivenToday(Visit& visit)
{
    constexpr int64_t day = 86400;
    Bag_limit_data& given = *visit.game.mutable_game_data()->mutable_extend_data()->mutable_limit();
    const auto midnight = uint32_t((visit.now / day + 1) * day);
    if (given.reset_time() != midnight) {
        given.clear_list();
        given.set_reset_time(midnight);
    }
    return given;
}

void TellExtendData(Visit& visit, Extend_data_response& answer)
{
    GivenToday(visit);
    *answer.mutable_extend_data() = visit.game.game_data().extend_data();
}

void AddBagItems(Visit& visit, const Update_specail_item_event& event)
{
    for (const Common_item& gain : event.data_list()) {
        Common_item& item = EntryOf(*visit.game.mutable_game_data()->mutable_extend_data()->mutable_bag(), gain.id());
        item.set_count(item.count() + gain.count());
        if (!event.limit()) continue;
        Common_item& today = EntryOf(*GivenToday(visit).mutable_list(), gain.id());
        today.set_count(today.count() + gain.count());
    }
}

int32_t SaveTutorial(Visit& visit, std::string_view progress, google::protobuf::Message&)
{
    visit.game.mutable_game_data()->set_tutorial_data(std::string(progress));
    return Yes;
}

}  // namespace

const Subject desks::Player = {{
    {eCTS_GAMESER_GET_GAME_INFO, On(TellGame)},
    {eCTS_GAMESER_GET_SAVE_INDEX, On(TellSaveIndex)},
    {eCTS_GAMESER_GET_EXTEND_DATA, On(TellExtendData)},
    {eCTS_GAMESER_COST_DIAMOND_TOTAL, On(TellDiamondsSpent)},
    {eCTS_GAMESER_SAVE_TUTORIAL, SaveTutorial},
    {eCTS_LOGIN_ID_CARD_CERT, On(AcceptIdCard)},
    {eCTS_GAMESER_MODIFY_BASE_INFO, On(ChangeBaseInfo)},
    {eCTS_GAMESER_AVATAR_EVENT, On(UpdateAvatars)},
    {eCTS_GAMESER_SET_URL_ICON, On(SetPicture)},
    {eCTS_GAMESER_UPDATE_MATERIAL, On(ChangeMaterials)},
    {eCTS_GAMESER_ACT_AP, On(BuyStamina)},
    {eCTS_GAMESER_UPDATE_SPECIAL_ITEM, On(AddBagItems)},
}};
