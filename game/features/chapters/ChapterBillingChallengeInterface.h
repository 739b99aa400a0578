#pragma once
#include "engine/Names.h"

class GemBar;

// The prize of a stage that was won, and gems that double it.
class ChapterBillingChallengeInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void OpenInterface();

    Event<> Event_ChallengeContinueButtonClick;

    Canvas* uiCanvas = nullptr;
    std::vector<Image*> rewardObjectImages;  // the second one once it is doubled
    Label *rewardObjectNameText = nullptr, *priceText = nullptr;
    GemBar* gemBar = nullptr;
    Button *continueButton = nullptr, *doubleRewaredButton = nullptr;

private:
    int32_t Prize() const;
    int32_t Price() const;
    void Double();
    void SetDouble(bool is);
    Routine Part();
};
