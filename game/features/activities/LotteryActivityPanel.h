#pragma once
#include "engine/Names.h"
#include "game/features/activities/LotteryActivityModel.h"

class LotteryActivityPrize;
struct ActivityTaskData;

// The wheel: each draw wins a prize that is still on it, and costs more than the last one. A light hops from prize to
// prize until the server has drawn, and comes to rest on that. The prize is the player's from then on, whatever becomes
// of the light.
class LotteryActivityPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;
    void Disabled() override;
    void Update() override;

    void RefreshUI(std::shared_ptr<const ActivityTaskData> activity);
    bool IsPlaying() const { return playing; }  // until the prize has been seen

private:
    void RefreshUI();
    void RefreshPrice();
    void OnLotteryButtonClick();
    void OnDrawn(const LotteryActivityModel::Win& win);
    Routine PlayLotteryAnimation();
    void Light(int32_t prize, bool isLit);
    void ShowPrize();

    Label* wheelTitle = nullptr;
    Label* countDown_1 = nullptr;  // what is left of the activity
    Label* countdown = nullptr;    // the same in place of a price, once all is won
    Label* lotteryWords = nullptr;
    Button *currencyButton = nullptr, *lotteryButton = nullptr, *helpButton = nullptr;
    Image *currencyIcon = nullptr, *needIcon = nullptr;
    Label *currentCount = nullptr, *needCount = nullptr;
    std::vector<LotteryActivityPrize*> prizeArray;
    Image* animationIcon = nullptr;  // the light

    std::shared_ptr<const ActivityTaskData> activityData;
    std::vector<int32_t> indexList;  // of the prizes that can be won
    CommonRewardData currencyData;   // the price of the next draw
    bool isEmpty = false;            // all draws are made
    bool playing = false;
    CommonRewardData won;        // last
    int32_t lotteryResult = -1;  // where the light has to go, once that is known
    RoutineHandle lotteryAnimation;
};
