#pragma once
#include "engine/Names.h"

class GemBar;

// Shows the prize of a challenge stage that the player has won. It can be doubled for gems.
class ChapterBillingChallengeInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void OpenInterface();

    Event<> Event_ChallengeContinueButtonClick;

    Canvas* uiCanvas = nullptr;
    std::vector<Image*> rewardObjectImages;  // the second one appears when the prize is doubled
    Label *rewardObjectNameText = nullptr, *priceText = nullptr;
    GemBar* gemBar = nullptr;
    Button *continueButton = nullptr, *doubleRewaredButton = nullptr;

private:
    void Double();
    void SetDoubleButtonGrey(bool isGrey);
    void ShowPriceColor();
    Routine ShowSecondPrize();

    int32_t price = 0;
    std::vector<Tween> pulses;  // of the prizes, once they are doubled
};
