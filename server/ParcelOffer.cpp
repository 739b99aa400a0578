#include "server/ParcelOffer.h"

#include <network.pb.h>

#include "engine/assets/Database.h"
#include "game/net/NetAPIDef.h"

using namespace GameProto;
using enum NetAPIDef::Id;

namespace {

constexpr uint32_t fromLevel = 6, lasts = 24 * 3600;  // seconds
constexpr uint32_t parcel = 1, price = 80, gold = 1, goldCount = 2000, egg = 50102;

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

}  // namespace

ParcelOffer::ParcelOffer(engine::Database& database, int64_t now) : database(database), now(now)
{
    database.Execute(Tables);
}

bool ParcelOffer::Concerns(int32_t cmd)
{
    return cmd == eCTS_CMD_GET_LIMITED_TIME_PACKAGE || cmd == eCTS_CMD_BUY_LIMITED_TIME_PACKAGE;
}

int64_t ParcelOffer::SecondsLeft(uint32_t user)
{
    database.Run("INSERT OR IGNORE INTO parcels (user, since) VALUES (?, ?)", user, now);
    auto offer = database.Query("SELECT * FROM parcels WHERE user = @user", {{"@user", user}});
    return offer[0]["bought"].Int() ? 0 : std::max<int64_t>(offer[0]["since"].Int64() + lasts - now, 0);
}

bool ParcelOffer::Answer(uint32_t user, Login_data& game, google::protobuf::Message& answer)
{
    Essential_data& essential = *game.mutable_essential_data();
    int64_t left = essential.level() < fromLevel ? 0 : SecondsLeft(user);
    if (auto* offer = dynamic_cast<Get_limited_time_package_response*>(&answer)) {
        offer->set_status(left ? GAME_COMMON_STATUS_SUCCESS : GAME_COMMON_STATUS_NO_ELIGIBLE_ACTIVITIES);
        if (!left) return false;
        Limited_time_package_data& data = *offer->mutable_current_data();
        data.set_id(parcel);
        data.set_need_diamond(price);
        data.set_duration(uint32_t(left));
        Add(*data.mutable_reward(), gold, goldCount);
        Add(*data.mutable_reward(), egg, 1);
        return false;
    }
    auto& bought = dynamic_cast<Exchange_limited_time_package_response&>(answer);
    bought.set_status(left && essential.diamond() >= price ? GAME_COMMON_STATUS_SUCCESS : GAME_COMMON_STATUS_NIL);
    if (bought.status() != GAME_COMMON_STATUS_SUCCESS) return false;
    database.Run("UPDATE parcels SET bought = 1 WHERE user = ?", user);
    essential.set_diamond(essential.diamond() - price);
    essential.set_coin(essential.coin() + goldCount);
    Add(*bought.mutable_reward_item(), gold, goldCount);
    bought.mutable_floating()->add_include_objects()->set_id(egg);
    *game.mutable_game_data()->mutable_camp_data()->add_floating() = bought.floating();
    return true;
}
