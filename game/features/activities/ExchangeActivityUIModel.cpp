#include "game/features/activities/ExchangeActivityUIModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/Debug.h"
#include "game/features/activities/ActivityTaskUIModel.h"
#include "game/purse/ComUtil.h"
#include "game/purse/PaidRequest.h"
#include "game/purse/PlayerModel.h"

using namespace GameProto;

namespace {

struct State : Owner {
    std::map<std::pair<int32_t, int32_t>, PaidRequest> purchases;  // by activity and index of the offer
};
PerGame<State> S;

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

// The server does not know the offers for new levels. It is only told of the gems spent and the loot ball received.
void BuyPersonalityActivity(int32_t activityID, const ActivityOffer& offer)
{
    PlayerModel::ChangePlayerDataSendServer(MATERIAL_DIAMOND, ESMT_BUY_SPECIAL_ITEM, -offer.price.rewardCount);
    ComUtil::AddPlayerData(offer.goods, {.isShown = true, .tellsServer = true, .isPaid = true});
    AnalyticsModel::UserDefineEvent(SelfEvent::CUSTOM_ACTIVITY_BUY, Format("{0}", activityID));
    ActivityTaskUIModel::PersonalityActivityOver(activityID);
}

}  // namespace

std::vector<ActivityOffer> ExchangeActivityUIModel::Offers(const ActivityTaskData& activity)
{
    const ActivityKind& kind = ActivityKind::Of(activity.data->activity_type());
    return kind.offers ? kind.offers(*activity.data) : std::vector<ActivityOffer>();
}

bool ExchangeActivityUIModel::RequestBuyItem(int32_t activityID, int32_t index, const ActivityOffer& shown,
                                             Callback bought)
{
    ActivityTaskUIModel::Activity activity = ActivityTaskUIModel::GetOneActivity(activityID);
    std::vector<ActivityOffer> offers = activity ? Offers(*activity) : std::vector<ActivityOffer>();
    if (index < 0 || size_t(index) >= offers.size()) return false;
    const ActivityOffer& offer = offers[size_t(index)];
    const CommonRewardData& price = offer.price;
    // The server decides about currencies that this device does not count.
    bool canPay = ComUtil::JugeDirectModificationListEnough({price});
    if (!offer.IsLike(shown) || offer.IsSoldOut() || !canPay) return false;
    if (activity->isPersonalityActivity) {
        BuyPersonalityActivity(activityID, offer);
        return true;
    }

    ACTIVITY_TYPE type = activity->data->activity_type();
    auto answered = [offer, type, bought = std::move(bought)](const Act_activity_data_response& reply,
                                                              Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        ComUtil::AddPlayerData(offer.goods, {.isShown = !bought, .isPaid = true});
        if (type == ACTIVITY_MARKET) ReportMarket(offer);
        ActivityTaskUIModel::CheckActivityReplyData(reply.data());
        if (bought) bought();
    };
    if (type == ACTIVITY_DIAMOND_EXCHANGE) Debug::Log("", "Plunder", "请求购买钻石物品");
    Debug::Log("", "Plunder", type == ACTIVITY_MARKET ? "完成一个活动任务" : "购买一个活动任务");
    Request_deal_item_event event;
    event.set_activity_id(uint32_t(activityID));
    event.set_index(uint32_t(index));
    return S().purchases[{activityID, index}].Send(&S(), ActivityKind::Of(type).buy, &event, price,
                                                   std::move(answered));
}

bool ExchangeActivityUIModel::IsExistActivity(int32_t activityID, int32_t index)
{
    return S().purchases[{activityID, index}].IsUnderWay();
}

bool ExchangeActivityUIModel::IsBuying(int32_t activityID)
{
    return std::ranges::any_of(S().purchases, [activityID](const auto& purchase) {
        return purchase.first.first == activityID && purchase.second.IsUnderWay();
    });
}
