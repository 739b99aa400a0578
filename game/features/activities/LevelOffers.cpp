#include "game/features/activities/LevelOffers.h"

#include <game_data.pb.h>

#include "engine/assets/Record.h"
#include "engine/core/Log.h"
#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/storage/LocalCache.h"
#include "game/tables/Loot.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

// A reward as it is stored: each value has two names.
struct StoredReward {
    int32_t RewardID = 0, RewardCount = 0, rewardID = 0, rewardCount = 0;
};
RECORD(StoredReward, RewardID, RewardCount, rewardID, rewardCount)

// An offer as it is stored.
struct PersonalityActivity {
    int32_t level = 0;
    int32_t originPrice = 0;    // before the discount
    int32_t currencyCount = 0;  // gems to pay
    std::vector<StoredReward> rewardDic;
    int32_t levelTime = 0;   // how long the offer lasts, in seconds. This begins anew with each login.
    int32_t levelTimer = 0;  // only stored
    int64_t end = 0;         // in seconds of the server's clock; 0 until the offer is listed. Not stored.
};
RECORD(PersonalityActivity, level, originPrice, currencyCount, rewardDic, levelTime, levelTimer)

struct State : Owner {
    std::vector<PersonalityActivity> offers;
};
PerGame<State> S;

Activity_base_data RecordOf(PersonalityActivity& offer)
{
    if (offer.end == 0) offer.end = TimerMgr::GetSeconds() + offer.levelTime;
    Activity_basic_exchange_data exchange;
    exchange.set_currency_type(MATERIAL_DIAMOND);
    exchange.set_currency_count(uint32_t(offer.currencyCount));
    exchange.set_origin_price(uint32_t(offer.originPrice));
    exchange.set_max_count(1);
    for (const StoredReward& reward : offer.rewardDic) {
        Common_item& item = *exchange.add_reward_list();
        item.set_id(uint32_t(reward.rewardID));
        item.set_count(uint32_t(reward.rewardCount));
    }
    Activity_base_data record;
    record.set_only_id(uint32_t(offer.level));
    record.set_activity_type(ACTIVITY_DIAMOND_EXCHANGE);
    record.set_end_time(uint64_t(offer.end));
    record.mutable_any_data()->PackFrom(exchange);
    return record;
}

// The table's prices are the other way round: the one to pay is `originalPrice`, the crossed out one `costGem`.
PersonalityActivity OfferFor(const RoleExpData& row)
{
    PersonalityActivity offer{
        .level = row.id, .originPrice = row.costGem, .currencyCount = row.originalPrice, .levelTime = row.showTime};
    for (const Item& item : ItemsOf(row.rewardList)) {
        offer.rewardDic.push_back({item.id, item.count, item.id, item.count});
    }
    return offer;
}

void LevelChanged(int32_t level)
{
    const RoleExpData* row = TableDataMgr::GetSingleRoleExpData(level);
    if (!row || row->rewardList.empty() || row->showTime < 1) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::CUSTOM_ACTIVITY_APPEAR, Format("{0}", level));
    S().offers.push_back(OfferFor(*row));
    engine::Guard("the offers for new levels", LevelOffers::SavePersonalityActivity);
    ActivityTaskUIModel::AddLevelOffer(RecordOf(S().offers.back()));
}

}  // namespace

void LevelOffers::Init()
{
    State& s = S();
    s.CancelAll();
    s.offers.clear();
    for (auto row : LocalCache::LoadTable("PersonalityActivity")) {
        try {
            s.offers = engine::FromJson<std::vector<PersonalityActivity>>(row["personality"].Text());
        } catch (const engine::JsonError& problem) {
            Debug::LogErrorFormat("What was offered for a new level cannot be read: {0}", problem.what());
        }
    }
    for (PersonalityActivity& offer : s.offers) {
        const RoleExpData* row = TableDataMgr::GetSingleRoleExpData(offer.level);
        if (row && offer.rewardDic.empty()) offer.rewardDic = OfferFor(*row).rewardDic;
    }
    std::erase_if(s.offers,
                  [](const PersonalityActivity& offer) { return offer.levelTime < 1 || offer.rewardDic.empty(); });
    PlayerData::Event_LevelChanged().Add(&s, LevelChanged);
}

void LevelOffers::SavePersonalityActivity()
{
    // LoadTable creates the table; until then there is nothing to save to.
    if (!LocalCache::HasStore() || !LocalCache::Store().HasTable("PersonalityActivity")) return;
    LocalCache::Store().Run("REPLACE INTO PersonalityActivity VALUES (1, ?)", engine::ToJson(S().offers));
}

std::vector<Activity_base_data> LevelOffers::Records()
{
    std::vector<Activity_base_data> records;
    for (PersonalityActivity& offer : S().offers) records.push_back(RecordOf(offer));
    return records;
}

bool LevelOffers::Remove(int32_t level)
{
    bool isRemoved = std::erase_if(S().offers, [level](const auto& offer) { return offer.level == level; }) > 0;
    if (isRemoved) engine::Guard("the offers for new levels", SavePersonalityActivity);
    return isRemoved;
}
