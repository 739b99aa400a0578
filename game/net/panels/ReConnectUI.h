#pragma once
#include "game/ui/UIBase.h"

// Says that the connection is lost and why. After five seconds the player may log in again; what he has left, a raid
// for instance, stands still meanwhile.
class ReConnectUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    void Update() override;

    // Why, as the id of a text. Whoever ends a connection says so before the panel opens.
    static constexpr int32_t ConnectionLost = 30700004, NetworkChanged = 30700005, LongInBackground = 30700006,
                             LostWhileLoading = 30700007;
    static void SetErrorTextLocalizeKey(int32_t id);

private:
    void CloseButtonOnClick();
    void ShowCountdown();

    Node* background = nullptr;
    Button* closeBtn = nullptr;
    Image* buttonImage = nullptr;
    Label* closeText = nullptr;
    Label* title = nullptr;
    Label* timestamp = nullptr;
    Label* describe = nullptr;

    float countdownTime = 0;
    uint32_t standstill = 0;
};
