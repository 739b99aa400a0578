#include "game/features/shop/LimitedTimePackageModel.h"

#include <network.pb.h>

#include "engine/Names.h"
#include "game/analytics/AnalyticsModel.h"
#include "game/core/PlayerData.h"
#include "game/core/TimerMgr.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/DataConvert.h"
#include "game/net/NetAPIDef.h"
#include "game/presentation/ShowObjectData.h"
#include "game/purse/ComUtil.h"
#include "game/purse/Currency.h"
#include "game/purse/PaidRequest.h"

using namespace GameProto;

namespace {

struct State : Owner {
    Request loading;
    PaidRequest exchange{GemCause::Parcel};
};
PerGame<State> S;

struct Player {
    std::optional<LimitedTimePackageData> currentData;
};
PerGame<Player, engine::Ends::WithPlayer> P;

constexpr int32_t reportedFrom = 14400;  // seconds left from which a parcel is reported as new

// The statistics have events for parcels 1 to 3 only.
void ReportNth(SelfEvent first, int32_t package, const std::string& text)
{
    if (package >= 1 && package <= 3) AnalyticsModel::UserDefineEvent(SelfEvent(int32_t(first) + package - 1), text);
}

void Forget()
{
    if (P().currentData) TimerMgr::CloseOneTimer(P().currentData->timerID);
    P().currentData.reset();
}

void TakeOver(const Limited_time_package_data& offer)
{
    auto seconds = int32_t(offer.duration());
    LimitedTimePackageData package{.id = int32_t(offer.id()), .needDiamond = int32_t(offer.need_diamond())};
    for (const Common_item& reward : offer.reward()) package.rewardList.emplace_back(reward);
    auto over = [] {
        P().currentData.reset();
        LimitedTimePackageModel::Event_EndOfCountdown().Raise();
    };
    package.timerID = TimerMgr::OpenOneTimerWithMillisecond(int64_t(seconds) * 1000, over);
    P().currentData = std::move(package);
    if (seconds >= reportedFrom) {
        ReportNth(SelfEvent::LimitedPackage_Activate_1, int32_t(offer.id()), Format("{0}", PlayerData::Level()));
    }
}

std::vector<ShowObjectData> Unpack(const Exchange_limited_time_package_response& reply)
{
    std::vector<ShowObjectData> shown;
    for (const Common_item& item : reply.reward_item()) {
        Currency::GiveBeyondCeiling(int32_t(item.id()), int32_t(item.count()));
        shown.push_back({.id = int32_t(item.id()), .count = int32_t(item.count())});
    }
    std::ranges::copy(DataConvert::GetShowDataFromTrophyBall(reply.floating()), std::back_inserter(shown));
    ComUtil::ShowPlaceOf(TrophyBallMgr::BringHome(reply.floating()));
    return shown;
}

}  // namespace

int32_t LimitedTimePackageData::RemainingTime() const
{
    return TimerMgr::IsTimerOpen(timerID) ? TimerMgr::GetRemainTimeToInt(timerID) : 0;
}

const LimitedTimePackageData* LimitedTimePackageModel::CurrentData()
{
    return P().currentData ? &*P().currentData : nullptr;
}

void LimitedTimePackageModel::LoadGameDataFromServer()
{
    auto answered = [](const Get_limited_time_package_response& reply, Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        Forget();
        if (reply.status() == GAME_COMMON_STATUS_SUCCESS) TakeOver(reply.current_data());
        Event_LoadGameDataOver().Raise();
    };
    S().loading.Send(&S(), NetAPIDef::eCTS_CMD_GET_LIMITED_TIME_PACKAGE, nullptr, answered);
}

// The parcel's time may run out before the answer comes; the purchase is valid all the same.
bool LimitedTimePackageModel::ExchangePackage(std::function<void(const std::vector<ShowObjectData>&)> bought)
{
    const LimitedTimePackageData* package = CurrentData();
    if (!package || S().exchange.IsUnderWay()) return true;
    if (PlayerData::CurrentGem() < package->needDiamond) return false;
    Exchange_limited_time_package_request request;
    request.set_id(uint32_t(package->id));
    auto answered = [id = package->id, bought = std::move(bought)](const Exchange_limited_time_package_response& reply,
                                                                   Outcome outcome) {
        if (outcome != Outcome::Yes) return;
        std::vector<ShowObjectData> shown = Unpack(reply);
        ReportNth(SelfEvent::LimitedPackage_Received_1, id, "");
        Forget();
        Event_ExchangeSuccessed().Raise();
        bought(shown);
    };
    S().exchange.Send(&S(), NetAPIDef::eCTS_CMD_BUY_LIMITED_TIME_PACKAGE, &request,
                      {DirectModificationDataID::Gem, package->needDiamond}, std::move(answered));
    return true;
}
