#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/ui/UIBase.h"

// Says that the connection is lost and why. After five seconds the player may log in again.
class ReConnectUI : public UIBase {
public:
    void Bind(engine::Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

    // Why, as the id of a text. Whoever ends a connection says so before the panel opens.
    static constexpr int32_t ConnectionLost = 30700004, NetworkChanged = 30700005, LongInBackground = 30700006,
                             LostWhileLoading = 30700007;
    static void SetErrorTextLocalizeKey(int32_t id);

private:
    void CloseButtonOnClick();
    void ShowCountdown();

    engine::Node* background = nullptr;
    engine::Button* closeBtn = nullptr;
    engine::Image* buttonImage = nullptr;
    engine::Label* closeText = nullptr;
    engine::Label* title = nullptr;
    engine::Label* timestamp = nullptr;
    engine::Label* describe = nullptr;

    float countdownTime = 0;
};
