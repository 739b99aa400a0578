#include "server/FestivalPart.h"

#include <network.pb.h>

#include "game/proto/Codec.h"

using namespace GameProto;

namespace festivals {

Part::Part(Visit& visit) : data(std::make_unique<Large_festival_event_data>()), visit(visit)
{
    auto festival = Calendar::Festival(visit.now);
    auto isNotOn = [&] { return !festival || int64_t(festival->start_time()) > visit.now; };
    if (isNotOn()) festival = Calendar::Festival(visit.now - Calendar::mayBeLate);
    if (isNotOn()) return;
    isOn = true;
    auto kept = visit.database.Query("SELECT data FROM festivals WHERE user = @user AND start = @start",
                                     {{"@user", visit.user}, {"@start", festival->start_time()}});
    if (kept.Size() > 0) Codec::ParseInto(kept[0][0].Text(), *data);
    if (kept.Size() == 0) InitData(*festival);
    // Clients take the prizes from the calendar, which may have changed since the player's part was stored.
    Festival_exchange_data& market = *data->mutable_exchange();
    *market.mutable_task_reward_config() = festival->exchange().task_reward_config();
    *market.mutable_score_reward_config() = festival->exchange().score_reward_config();
    Festival_merge_data& nursery = *data->mutable_merge();
    *nursery.mutable_rand_item() = festival->merge().rand_item();
    nursery.set_reward_id(festival->merge().reward_id());
}

Part::~Part() = default;

Large_festival_event_status Part::Keep()
{
    Keep(visit, *data);
    return LARGE_FESTIVAL_EVENT_STATUS_SUCCESS;
}

void Part::Keep(Visit& visit, const Large_festival_event_data& part)
{
    visit.database.Run("REPLACE INTO festivals (user, start, data) VALUES (?, ?, ?)", visit.user,
                       part.open_data().start_time(), Codec::Encode(part));
}

void Part::InitData(const Festival_Data& festival)
{
    data->set_glory_activity_month(festival.month());
    const uint32_t firstLevel = 10000 + 100 * festival.month() + 1;  // an id of EventLevelData
    data->set_current_level(firstLevel);
    data->mutable_reward_record();  // clients expect it even while it is empty
    data->mutable_open_data()->set_start_time(festival.start_time());
    data->mutable_open_data()->set_end_time(festival.end_time());
    data->mutable_open_data()->set_type(festival.festival_type());
    for (auto level : {MERGE_MONSTER_LEVEL_1, MERGE_MONSTER_LEVEL_2, MERGE_MONSTER_LEVEL_3}) {
        data->mutable_merge()->add_merge_data()->set_level(level);
    }
}

}  // namespace festivals
