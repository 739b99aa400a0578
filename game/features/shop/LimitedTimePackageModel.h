#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "game/purse/CommonRewardData.h"

struct ShowObjectData;

// A parcel of goods that the server sells for gems during a limited time.
struct LimitedTimePackageData {
    int32_t id = 0;
    int32_t needDiamond = 0;
    int32_t timerID = 0;
    std::vector<CommonRewardData> rewardList;

    int32_t RemainingTime() const;  // seconds
};

// The parcel that is on offer for the player; there is one at most. The game asks for it at login.
class LimitedTimePackageModel {
public:
    static void LoadGameDataFromServer();
    static const LimitedTimePackageData* CurrentData();  // null when there is no parcel

    // Buys the parcel. `bought` is called with its content once the player has paid and owns it. False when the player
    // has too few gems. Nothing happens when there is no parcel, or while an earlier purchase waits for its answer.
    static bool ExchangePackage(std::function<void(const std::vector<ShowObjectData>&)> bought);

    static inline engine::GameEvent<> Event_LoadGameDataOver;
    static inline engine::GameEvent<> Event_ExchangeSuccessed;
    static inline engine::GameEvent<> Event_EndOfCountdown;
};
