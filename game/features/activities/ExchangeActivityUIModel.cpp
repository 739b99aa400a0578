#include "game/features/activities/ExchangeActivityUIModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/ComUtil.h"
#include "game/core/Currency.h"
#include "game/core/Debug.h"
#include "game/core/PlayerModel.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/net/NetAPIDef.h"
#include "game/net/Request.h"
#include "game/presentation/CommonObjectMgr.h"
#include "game/presentation/GetObjectUICtrl.h"

using namespace GameProto;

namespace {

struct Purchase {
    Request request{Books::Yes};
    CommonRewardData price;
};
struct State : Owner {
    std::map<std::pair<int32_t, int32_t>, Purchase> purchases;  // by activity and place
};
PerGame<State> S;

// What the answers that are still due will take.
int32_t Owed(int32_t currency)
{
    int32_t sum = 0;
    for (const auto& [place, purchase] : S().purchases) {
        if (purchase.request.IsUnderWay() && purchase.price.rewardID == currency) sum += purchase.price.rewardCount;
    }
    return sum;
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

template <class List>
std::vector<ActivityOffer> ReadAll(const List& list)
{
    std::vector<ActivityOffer> offers;
    for (const auto& one : list) offers.push_back(Read(one));
    return offers;
}

int32_t CommandOf(ACTIVITY_TYPE type)
{
    if (type == ACTIVITY_MARKET) return NetAPIDef::eCTS_DEAL_MARKET;
    bool isSingle = type == ACTIVITY_DIAMOND_EXCHANGE;
    return isSingle ? NetAPIDef::eCTS_CMD_ACT_DIAMOND_EXCHANGE : NetAPIDef::eCTS_CMD_ACT_BASIC_DATA_EXCHANGE;
}

void ReportMarket(const ActivityOffer& offer)
{
    const CommonRewardData& item = offer.goods.front();
    AnalyticsModel::UserDefineEvent(SelfEvent::MARKET_ACTIVITY_BUY,
                                    Format("USEID :{0}  COUNT :{1}GetID :{2}  COUNT :{3}", item.rewardID,
                                           item.rewardCount, offer.price.rewardID, offer.price.rewardCount));
    if (item.rewardID != DirectModificationDataID::EvolutionaryMaterial) return;
    AnalyticsModel::UserDefineEvent(SelfEvent::EVOLUTIONARYSYSTEM_GET_EVOLOV_MAT,
                                    Format("来自市场购买 count = {0}", item.rewardCount));
}

// The server knows nothing of offers for a new level, only of gems that went and a loot ball that came.
void BuyPersonality(int32_t activityID, const ActivityOffer& offer)
{
    PlayerModel::ChangePlayerDataSendServer(MATERIAL_DIAMOND, ESMT_BUY_SPECIAL_ITEM, -offer.price.rewardCount);
    ComUtil::AddPlayerData(offer.goods, {.isShown = true, .isReported = true});
    AnalyticsModel::UserDefineEvent(SelfEvent::CUSTOM_ACTIVITY_BUY, Format("{0}", activityID));
    ActivityTaskUIModel::PersonalityActivityOver(activityID);
}

}  // namespace

bool ActivityOffer::IsAffordable() const
{
    return ComUtil::JugeDirectModificationEnough(price.rewardID, price.rewardCount);
}

std::vector<ActivityOffer> ExchangeActivityUIModel::Offers(const ActivityTaskData& activity)
{
    switch (activity.data->activity_type()) {
        case ACTIVITY_MARKET:
            return ReadAll(activity.Payload<Activity_market_data>().item_data_list());
        case ACTIVITY_DIAMOND_EXCHANGE:
            return {Read(activity.Payload<Activity_basic_exchange_data>())};
        case ACTIVITY_BASIC_DATA_EXCHANGE:
            return ReadAll(activity.Payload<Activity_basic_exchange_list_data>().list_data());
        default:
            return {};
    }
}

bool ExchangeActivityUIModel::RequestBuyItem(int32_t activityID, int32_t index, const ActivityOffer& shown,
                                             Callback bought)
{
    ActivityTaskUIModel::Activity activity = ActivityTaskUIModel::GetOneActivity(activityID);
    std::vector<ActivityOffer> offers = activity ? Offers(*activity) : std::vector<ActivityOffer>();
    if (index < 0 || size_t(index) >= offers.size()) return false;
    const ActivityOffer& offer = offers[size_t(index)];
    const CommonRewardData& price = offer.price;
    bool isAsSeen = price == shown.price && offer.goods == shown.goods;
    if (!isAsSeen || offer.IsSoldOut()) return false;
    if (!ComUtil::JugeDirectModificationEnough(price.rewardID, price.rewardCount + Owed(price.rewardID))) return false;
    if (activity->isPersonality) {
        BuyPersonality(activityID, offer);
        return true;
    }

    ACTIVITY_TYPE type = activity->data->activity_type();
    auto answered = [activityID, offer, type, bought = std::move(bought)](const Act_activity_data_response& reply,
                                                                          Outcome outcome) {
        if (outcome == Outcome::No) ActivityTaskUIModel::Refused(activityID);
        if (outcome != Outcome::Yes) return;
        ComUtil::ChangeDirectModificationData(offer.price.rewardID, -offer.price.rewardCount);
        ComUtil::AddPlayerData(offer.goods, {.isShown = !bought, .isPaid = true});
        if (type == ACTIVITY_MARKET) ReportMarket(offer);
        ActivityTaskUIModel::CheckActivityReplyData(reply.data());
        if (bought) bought();
    };
    Debug::Log("购买一个活动任务");
    Request_deal_item_event event;
    event.set_activity_id(uint32_t(activityID));
    event.set_index(uint32_t(index));
    Purchase& purchase = S().purchases[{activityID, index}];
    if (purchase.request.IsUnderWay()) return false;
    purchase.price = price;
    return purchase.request.Send<Act_activity_data_response>(&S(), CommandOf(type), &event, answered);
}

bool ExchangeActivityUIModel::IsExistActivity(int32_t activityID, int32_t index)
{
    auto purchase = S().purchases.find({activityID, index});
    return purchase != S().purchases.end() && purchase->second.request.IsUnderWay();
}
