#pragma once
#include "game/ui/UIBase.h"

// Celebrates that a weekly or monthly card has begun, and closes by itself.
class MonthlyRewardActivationUICtrl : public UIBase {
public:
    static void Open(const std::string& picture, bool isForWeek = false);

    void Bind(Binder& binder) override;
    void OnHide() override;
    bool GoBack() override { return true; }  // the celebration closes by itself

private:
    void Fill(const std::string& picture, bool isForWeek);
    void PlayStamp();
    Routine Celebrate();

    Node *panel = nullptr, *monthlyIconTranform = nullptr, *passChapter = nullptr, *textParent = nullptr;
    Image* iconImage = nullptr;
    Label *desText = nullptr, *desNormolText = nullptr;
    RoutineHandle celebration;
    Tween stamp;
};
