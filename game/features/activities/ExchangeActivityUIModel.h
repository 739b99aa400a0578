#pragma once
#include <functional>

#include "game/features/activities/ActivityKind.h"

struct ActivityTaskData;

// Buys what activities sell for the player's own currencies: in the market, in exchanges, and for a new level. Until
// the server has answered, the same offer cannot be bought again.
class ExchangeActivityUIModel {
public:
    static std::vector<ActivityOffer> Offers(const ActivityTaskData& activity);

    // Buys the offer at this index of Offers. shown is the offer that the player has seen there: if another one has
    // taken its place, nothing is bought. False when nothing was bought or requested. Once the server has agreed,
    // bought runs; without it, a popup shows the goods.
    using Callback = std::function<void()>;
    static bool RequestBuyItem(int32_t activityID, int32_t index, const ActivityOffer& shown, Callback bought = {});
    static bool IsExistActivity(int32_t activityID, int32_t index);  // a purchase waits for its answer
    static bool IsBuying(int32_t activityID);                        // the same, whatever the offer
};
