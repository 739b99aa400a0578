#pragma once
#include "engine/Names.h"

// Shows the score of the run beside the player's best score.
class ChapterBillingGeneralInterface : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void PlayAnimation(bool isWon);

    Event<> Event_GeneralModelContinueButtonClick;

    Image *baseScoreIcon = nullptr, *scoreIcon = nullptr;
    Label *baseScoreNameText = nullptr, *baseScoreValueText = nullptr;
    Label *scoreNameText = nullptr, *scoreValueText = nullptr;
    Button* continueButton = nullptr;

private:
    void ScoreAnimation();
};
