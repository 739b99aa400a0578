#pragma once
#include "game/ui/UIBase.h"

// Celebrates that a weekly or monthly card has begun, and closes by itself.
class MonthlyRewardActivationUICtrl : public UIBase {
public:
    static void Open(const std::string& picture, bool isForWeek = false);

    void OnHide() override;
    bool GoBack() override { return true; }  // the celebration closes by itself

private:
    void Fill(const std::string& picture, bool isForWeek);
    void PlayStamp();
    Routine Celebrate();

    Node *FIELD(panel), *FIELD(monthlyIconTranform), *FIELD(passChapter), *FIELD(textParent);
    Image* FIELD(iconImage);
    Label *FIELD(desText), *FIELD(desNormolText);
    RoutineHandle celebration;
    Tween stamp;
};
