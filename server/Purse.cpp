#include "server/Purse.h"

#include <network.pb.h>

#include "game/purse/Currency.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"
#include "server/SavedLists.h"

using namespace GameProto;

namespace purse {

// Whether the currency is a special item, which lies in the backpack.
static bool IsInBag(int32_t type)
{
    std::optional<Currency> currency = Currency::Find(type);
    return currency && currency->isInBackpack;
}

uint64_t Held(const Login_data& game, int32_t type)
{
    if (IsInBag(type)) {
        const auto& bag = game.game_data().extend_data().bag();
        auto item = std::ranges::find(bag, uint32_t(type), &Common_item::id);
        return item == bag.end() ? 0 : item->count();
    }
    const Essential_data& essential = game.essential_data();
    switch (type) {
        case MATERIAL_MONEY:
            return essential.coin();
        case MATERIAL_STONE:
            return essential.stone();
        case MATERIAL_DIAMOND:
            return essential.diamond();
        case MATERIAL_TROPHY:
            return essential.trophy();
        default:
            return 0;
    }
}

uint64_t Capacity(const Login_data& game, int32_t type)
{
    bool isGold = type == MATERIAL_MONEY;
    uint64_t capacity = isGold ? game.game_data().limit_money() : game.game_data().limit_stone();
    for (const Grid_data& cell : game.game_data().camp_data().grid()) {
        const auto* house = TableDataMgr::GetSingleBuildingAttributesData(int32_t(cell.entity().id()));
        if (house) capacity += uint64_t(isGold ? house->coinStorage : house->stoneStorage);
    }
    return capacity;
}

void AddDiamonds(Login_data& game, int64_t count)
{
    Essential_data& essential = *game.mutable_essential_data();
    essential.set_diamond(Changed(essential.diamond(), count));
    if (count < 0) game.set_cost_diamond_total(uint32_t(game.cost_diamond_total() - count));
}

static void AddExperience(Essential_data& essential, int64_t count)
{
    essential.set_exp(Changed(essential.exp(), count));
    const auto& levels = TableDataMgr::GetAllRoleExpDatas();
    auto row = std::ranges::find(levels, int32_t(essential.level()), &RoleExpData::id);
    // At the last level, experience no longer leads to a higher one.
    for (; levels.end() - row > 1 && essential.exp() >= uint64_t((*row)->exp); ++row) {
        essential.set_exp(essential.exp() - uint64_t((*row)->exp));
        essential.set_level(uint32_t(row[1]->id));
    }
}

// A new VIP level raises the limits of gold and stone, and brings gifts that wait until the player takes them.
void AddVipPoints(Login_data& game, int64_t count)
{
    Player_data& player = *game.mutable_player_data();
    Game_data& data = *game.mutable_game_data();
    player.set_vip_score(uint32_t(Changed(player.vip_score(), count)));
    const auto& levels = TableDataMgr::GetAllVIPDatas();
    auto row = std::ranges::find(levels, int32_t(player.vip_level()), &VIPData::id);
    for (; levels.end() - row > 1 && player.vip_score() >= uint32_t((*row)->exp); ++row) {
        const VIPData& reached = *row[1];
        player.set_vip_score(player.vip_score() - uint32_t((*row)->exp));
        player.set_vip_level(uint32_t(reached.id));
        data.set_limit_money(data.limit_money() + uint32_t(reached.resourcesLimit));
        data.set_limit_stone(data.limit_stone() + uint32_t(reached.resourcesLimit));
        for (const std::vector<int32_t>* gift : {&reached.eggsReward, &reached.reward}) {
            if (gift->size() != 2) continue;
            auto& owed =
                EntryOf(*game.mutable_vip_data()->mutable_reward_data()->mutable_list(), uint32_t(gift->at(0)));
            owed.set_count(owed.count() + uint32_t(gift->at(1)));
        }
    }
}

// The new amount after a gain, which fills up to the limit. A player who already has more keeps it.
static uint64_t Stored(uint64_t held, int64_t gain, uint64_t limit)
{
    return gain > 0 ? std::max(held, std::min(held + uint64_t(gain), limit)) : Changed(held, gain);
}

void AddMaterial(Login_data& game, int32_t type, int64_t count)
{
    if (IsInBag(type)) {
        Common_item& item = EntryOf(*game.mutable_game_data()->mutable_extend_data()->mutable_bag(), uint32_t(type));
        return item.set_count(uint32_t(Changed(item.count(), count)));
    }
    Essential_data& essential = *game.mutable_essential_data();
    switch (type) {
        case MATERIAL_MONEY:
            return essential.set_coin(Stored(essential.coin(), count, Capacity(game, type)));
        case MATERIAL_STONE:
            return essential.set_stone(Stored(essential.stone(), count, Capacity(game, type)));
        case MATERIAL_DIAMOND:
            return AddDiamonds(game, count);
        case MATERIAL_EXP:
            return AddExperience(essential, count);
        case MATERIAL_TROPHY:
            return essential.set_trophy(uint32_t(Changed(essential.trophy(), count)));
        case MATERIAL_VIP_EXP:
            return AddVipPoints(game, count);
    }
}

void AddBeyondLimit(Login_data& game, int32_t type, int64_t count)
{
    Essential_data& essential = *game.mutable_essential_data();
    if (type == MATERIAL_MONEY) return essential.set_coin(Changed(essential.coin(), count));
    if (type == MATERIAL_STONE) return essential.set_stone(Changed(essential.stone(), count));
    AddMaterial(game, type, count);
}

void RecoverStamina(Login_data& game, int64_t now)
{
    const VIPData* level = TableDataMgr::GetSingleVIPData(int32_t(game.player_data().vip_level()));
    if (!level) return;
    AP_data& stamina = *game.mutable_game_data()->mutable_ap_data();
    int64_t held = stamina.ap(), limit = level->apLimit, pause = level->apRecoverTime;
    if (held >= limit) return stamina.clear_next_ap_time();
    int64_t next = now + pause;
    // The stored time is later than that if the clock was set back.
    if (stamina.next_ap_time()) next = std::min(next, int64_t(stamina.next_ap_time()));
    int64_t gained = now >= next ? (now - next) / pause + 1 : 0;
    stamina.set_ap(uint32_t(std::min(held + gained, limit)));
    stamina.set_next_ap_time(held + gained >= limit ? 0 : uint64_t(next + gained * pause));
}

void AddStamina(Login_data& game, int64_t count)
{
    AP_data& stamina = *game.mutable_game_data()->mutable_ap_data();
    stamina.set_ap(uint32_t(Changed(stamina.ap(), count)));
}

}  // namespace purse
