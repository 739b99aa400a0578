#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "game/purse/CommonRewardData.h"

namespace GameProto {
class Exchange_limited_time_package_response;
}
struct ShowObjectData;

// A parcel that the server sells for gems, while its time lasts.
struct LimitedTimePackageData {
    int32_t id = 0;
    int32_t needDiamond = 0;
    int32_t timerID = 0;
    std::vector<CommonRewardData> rewardList;

    int32_t RemainingTime() const;  // seconds
};

// The one parcel that there may be for the player. It is asked for at login.
class LimitedTimePackageModel {
public:
    static void LoadGameDataFromServer();
    static const LimitedTimePackageData* CurrentData();  // null: there is none

    // The player has paid for the parcel and owns what was in it by the time that this is called. Nothing happens when
    // there is none, or while an earlier question is still under way.
    static void ExchangePackage(std::function<void(const std::vector<ShowObjectData>&)> bought);
    static bool IsExchanging();  // the answer is still due

    static engine::Event<>& Event_LoadGameDataOver();
    static engine::Event<>& Event_ExchangeSuccessed();
    static engine::Event<>& Event_EndOfCountdown();
};
