#pragma once
#include "game/ui/UIBase.h"

// Tells a minor how long he has played today, or that he has to stop.
class AntiAddictionUICtrl : public UIBase {
public:
    void OnCreate() override;
    bool GoBack() override { return !callback && UIBase::GoBack(); }  // the callback ends the game

    using Callback = std::function<void()>;  // runs when the player has confirmed
    void ShowOnlineTime(int32_t hours, Callback confirmed);
    void ShowOfflineTime(float hours, Callback confirmed);
    void ShowUnhealthyGameTime(Callback confirmed);

private:
    void Tell(const std::string& text, Callback confirmed);

    Label* FIELD(describe);
    Button* FIELD(confirmButton);

    Callback callback;
};
