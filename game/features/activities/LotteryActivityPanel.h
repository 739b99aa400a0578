#pragma once
#include "engine/Names.h"
#include "game/features/activities/LotteryActivityModel.h"

class LotteryActivityPrize;
struct ActivityTaskData;

// Shows the wheel. Each draw wins one of the prizes that are left, and costs more than the draw before. A light hops
// from prize to prize until the server has drawn, and comes to rest on the prize that was won. The player has the prize
// as soon as the server has answered, also when the light never gets there.
class LotteryActivityPanel : public Component {
public:
    void Created() override;
    void Enabled() override;
    void Disabled() override { Hide(); }
    void Update() override;

    void RefreshUI(std::shared_ptr<const ActivityTaskData> activity);
    void Hide();                                // stops a running draw; the player has the prize all the same
    bool IsPlaying() const { return playing; }  // from the tap until the player has seen the prize

private:
    void RefreshUI();
    void RefreshPrice();
    void OnLotteryButtonClick();
    void OnDrawn(const LotteryActivityModel::Win& win);
    Routine PlayLotteryAnimation();
    void Light(int32_t prize, bool isLit);
    void ShowPrize();

    Label* FIELD(wheelTitle);
    Label* FIELD(countDown_1);  // time left of the activity; its name while no time runs
    Label* FIELD(countdown);    // the same, in place of the price once everything is won
    Button *FIELD(currencyButton), *FIELD(lotteryButton), *FIELD(helpButton);
    Image *FIELD(currencyIcon), *FIELD(needIcon);
    Label *FIELD(currentCount), *FIELD(needCount);
    std::vector<LotteryActivityPrize*> FIELD(prizeArray);
    Image* FIELD(animationIcon);  // the light that hops

    std::shared_ptr<const ActivityTaskData> activityData;
    std::vector<int32_t> indexList;  // places of the prizes that can still be won
    CommonRewardData currencyData;   // the price of the next draw
    bool isEmpty = false;            // there is nothing left to draw
    bool playing = false;
    CommonRewardData won;        // the latest prize
    int32_t lotteryResult = -1;  // place where the light has to stop; -1 until the server has answered
    RoutineHandle lotteryAnimation;
};
