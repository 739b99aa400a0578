#include <network.pb.h>

#include "game/net/NetAPIDef.h"
#include "server/Desk.h"
#include "server/Purse.h"
#include "server/SavedIsland.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

constexpr uint32_t fromLevel = 6;      // the player's level
constexpr uint32_t lasts = 24 * 3600;  // seconds
constexpr uint32_t parcel = 1, price = 15, gold = 1, goldCount = 2000, egg = 50102;

constexpr const char* Tables = R"(
    CREATE TABLE IF NOT EXISTS parcels (user INTEGER PRIMARY KEY, since INTEGER, bought INTEGER DEFAULT 0);
)";

template <class List>
void Add(List& list, uint32_t id, uint32_t count)
{
    Common_item& item = *list.Add();
    item.set_id(id);
    item.set_count(count);
}

// The time left for the offer; 0 when it is over or has been bought. The first call begins the offer.
int64_t SecondsLeft(Visit& visit)
{
    if (visit.game.essential_data().level() < fromLevel) return 0;
    visit.database.Run("INSERT OR IGNORE INTO parcels (user, since) VALUES (?, ?)", visit.user, visit.now);
    auto offer = visit.database.Query("SELECT * FROM parcels WHERE user = @user", {{"@user", visit.user}});
    return offer[0]["bought"].Int() ? 0 : std::max<int64_t>(offer[0]["since"].Int64() + lasts - visit.now, 0);
}

Game_common_status Offer(Visit& visit, Get_limited_time_package_response& answer)
{
    int64_t left = SecondsLeft(visit);
    if (!left) return GAME_COMMON_STATUS_NO_ELIGIBLE_ACTIVITIES;
    Limited_time_package_data& data = *answer.mutable_current_data();
    data.set_id(parcel);
    data.set_need_diamond(price);
    data.set_duration(uint32_t(left));
    Add(*data.mutable_reward(), gold, goldCount);
    Add(*data.mutable_reward(), egg, 1);
    return GAME_COMMON_STATUS_SUCCESS;
}

Game_common_status Buy(Visit& visit, Exchange_limited_time_package_response& answer)
{
    Essential_data& essential = *visit.game.mutable_essential_data();
    if (!SecondsLeft(visit) || essential.diamond() < price) return GAME_COMMON_STATUS_NIL;
    visit.database.Run("UPDATE parcels SET bought = 1 WHERE user = ?", visit.user);
    essential.set_diamond(essential.diamond() - price);  // not AddDiamonds, because these gems do not count as spent
    purse::AddBeyondLimit(visit.game, gold, goldCount);
    Add(*answer.mutable_reward_item(), gold, goldCount);
    answer.mutable_floating()->add_include_objects()->set_id(egg);
    saved_island::AddLootBall(visit.game, answer.floating());
    return GAME_COMMON_STATUS_SUCCESS;
}

}  // namespace

// A parcel that each player is offered once for gems. The offer lasts for a day, from the first time that the client
// asks for it after the player has reached the level.
const Subject desks::Parcel = {{
                                   {eCTS_CMD_GET_LIMITED_TIME_PACKAGE, On(Offer)},
                                   {eCTS_CMD_BUY_LIMITED_TIME_PACKAGE, On(Buy)},
                               },
                               Tables};
