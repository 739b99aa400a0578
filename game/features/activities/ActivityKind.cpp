#include "game/features/activities/ActivityKind.h"

#include <network.pb.h>

#include "game/core/Debug.h"
#include "game/net/NetAPIDef.h"
#include "game/proto/Codec.h"
#include "game/purse/ComUtil.h"

using namespace GameProto;

namespace {

template <class T>
std::unique_ptr<google::protobuf::Message> New()
{
    return std::make_unique<T>();
}

template <class T>
T PayloadOf(const Activity_base_data& record)
{
    return Codec::Payload<T>(record.any_data()).value_or(T());
}

ActivityOffer Read(const Activity_market_item_data& item)
{
    const Common_item_data& cost = item.cost_item();
    return {.price = {int32_t(cost.id()), int32_t(cost.count())},
            .originalPrice = int32_t(cost.original_price()),
            .goods = {CommonRewardData(item.item())},
            .bought = item.buy_count(),
            .total = item.total_count()};
}

ActivityOffer Read(const Activity_basic_exchange_data& exchange)
{
    ActivityOffer offer{.price = {int32_t(exchange.currency_type()), int32_t(exchange.currency_count())},
                        .originalPrice = int32_t(exchange.origin_price()),
                        .bought = exchange.count(),
                        .total = exchange.max_count()};
    for (const Common_item& item : exchange.reward_list()) offer.goods.emplace_back(item);
    return offer;
}

std::vector<ActivityOffer> InMarket(const Activity_base_data& record)
{
    const auto market = PayloadOf<Activity_market_data>(record);
    std::vector<ActivityOffer> offers;
    for (const auto& item : market.item_data_list()) offers.push_back(Read(item));
    return offers;
}

std::vector<ActivityOffer> Single(const Activity_base_data& record)
{
    return {Read(PayloadOf<Activity_basic_exchange_data>(record))};
}

std::vector<ActivityOffer> Several(const Activity_base_data& record)
{
    const auto list = PayloadOf<Activity_basic_exchange_list_data>(record);
    std::vector<ActivityOffer> offers;
    for (const auto& one : list.list_data()) offers.push_back(Read(one));
    return offers;
}

const ActivityKind kinds[] = {
    {.type = ACTIVITY_OUTSIDE, .picture = "purchase_panel"},  // gift codes
    {.type = ACTIVITY_BUY_ITEM, .picture = "purchase_panel", .isForMoney = true},
    {.type = ACTIVITY_BUY_MONTHLY_CARD, .isForMoney = true},
    {.type = ACTIVITY_BUY_MONSTER, .picture = "biological_reward", .isForMoney = true},
    {.type = ACTIVITY_BUY_RECHARGE_AREA, .picture = "recharge_panel", .isForMoney = true},
    {.type = ACTIVITY_SELL_PACKAGED_MONSTER, .picture = "item_reward_panel", .isForMoney = true},
    {.type = ACTIVITY_PRIZE_POOL, .picture = "prize_pool_panel"},
    {.type = ACTIVITY_MARKET,
     .picture = "market_icon",
     .isResident = true,
     .payload = New<Activity_market_data>,
     .label = "交易市场活动",
     .offers = InMarket,
     .buy = NetAPIDef::eCTS_DEAL_MARKET},
    {.type = ACTIVITY_ROULETTE,
     .picture = "lucky_lottery",
     .isResident = true,
     .payload = New<Activity_roulette_data>,
     .label = "轮盘抽奖活动"},
    {.type = ACTIVITY_DIAMOND_EXCHANGE,
     .payload = New<Activity_basic_exchange_data>,
     .label = "宝石兑换A活动",
     .offers = Single,
     .buy = NetAPIDef::eCTS_CMD_ACT_DIAMOND_EXCHANGE},
    {.type = ACTIVITY_BASIC_DATA_EXCHANGE,
     .payload = New<Activity_basic_exchange_list_data>,
     .label = "物品兑换A活动",
     .offers = Several,
     .buy = NetAPIDef::eCTS_CMD_ACT_BASIC_DATA_EXCHANGE},
    {.type = ACTIVITY_EVOLVE_MONSTER, .payload = New<Activity_Evolve_Monster_list_data>, .label = "生物进化活动"},
};

}  // namespace

bool ActivityOffer::IsAffordable() const
{
    return ComUtil::JugeDirectModificationEnough(price.rewardID, price.rewardCount);
}

const ActivityKind& ActivityKind::Of(ACTIVITY_TYPE type)
{
    static const ActivityKind plain;
    const ActivityKind* found = std::ranges::find(kinds, type, &ActivityKind::type);
    return found == std::end(kinds) ? plain : *found;
}

bool ActivityKind::IsComplete(const Record& record)
{
    if (record.activity_type() == ACTIVITY_PRIZE_POOL) return record.has_prizepool_data();
    const ActivityKind& kind = Of(record.activity_type());
    if (!kind.payload) return true;
    const auto decoded = kind.payload();
    if (!record.has_any_data() || !Codec::ParseInto(record.any_data().value(), *decoded)) return false;
    if (Debug::Enabled()) {  // the log of messages leaves any_data out
        Debug::LogFormat("{0}{1}>>>{2}", record.only_id(), kind.label, Codec::ToJson(*decoded, Codec::Json::Log));
    }
    return true;
}

bool ActivityKind::IsUsedUp(const Record& record)
{
    if (record.activity_type() == ACTIVITY_PRIZE_POOL) return false;  // a prize pool refills after each purchase
    if (record.max_count() != 0 && record.count() >= record.max_count()) return true;
    const ActivityKind& kind = Of(record.activity_type());
    return kind.offers && !kind.isResident && std::ranges::all_of(kind.offers(record), &ActivityOffer::IsSoldOut);
}
