#pragma once
#include "game/ui/UIBase.h"

// Celebrates a card that has begun, and goes by itself. It is opened with a month card's picture, or with a bool:
// whether it is a card for a week.
class MonthlyRewardActivationUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnShow(std::any card) override;
    void OnHide() override;

private:
    Routine Celebrate();

    Node *panel = nullptr, *monthlyIconTranform = nullptr, *passChapter = nullptr, *textParent = nullptr;
    Image* iconImage = nullptr;
    Label *desText = nullptr, *desNormolText = nullptr;
    RoutineHandle celebration;
};
