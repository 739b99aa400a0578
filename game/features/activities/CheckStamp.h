#pragma once
#include "engine/Names.h"

class CheckStageRewardItem;
class DailyCheckItem;
class NoviceWelfareItem;

// The animations of check-ins. In the first two, a stamp comes down on the days whose rewards the player has taken, and
// leaves its mark there. itemIcon is the picture of the stamp; it is hidden again at the end.
class CheckStamp {
public:
    using Callback = std::function<void()>;
    static void PlayDailyCheckAnimation(DailyCheckItem& item, Image* itemIcon, Callback callback = {});
    static void PlayNoviceWalfareAnimation(const std::vector<NoviceWelfareItem*>& itemList, Image* itemIcon,
                                           Callback callback = {});
    // The rewards of a stage appear one after another, each with a white flash.
    static void PlayCheckStageRewardAnimation(const std::vector<CheckStageRewardItem*>& itemList);
};
