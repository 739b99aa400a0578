#pragma once
#include "game/ui/UIBase.h"

// Tells the player that the connection is lost, and why. After five seconds he may log in again. While the panel is
// open the game is paused, even in a raid.
class ReConnectUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;
    bool GoBack() override { return false; }  // the button connects again
    void Update() override;

    // Ids of the texts that explain why the connection was lost. The code that ends a connection sets one of them
    // before the panel opens.
    static constexpr int32_t ConnectionLost = 30700004, NetworkChanged = 30700005, LongInBackground = 30700006,
                             LostWhileLoading = 30700007;
    static void SetErrorTextLocalizeKey(int32_t id);

    static inline GameEvent<> Event_ConnectAgain;  // the player has pressed the button

private:
    void CloseButtonOnClick();
    void RefreshConnectButton();

    Button* FIELD(closeBtn);
    Image* FIELD(buttonImage);
    Label* FIELD(closeText);
    Label* FIELD(title);
    Label* FIELD(timestamp);
    Label* FIELD(describe);

    float countdownTime = 0;
    uint32_t standstill = 0;
};
