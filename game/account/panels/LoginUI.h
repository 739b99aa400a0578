#pragma once
#include "game/account/LoginUIModel.h"
#include "game/ui/UIBase.h"

class FirstLoginUI;
class GuestEnterGamePanel;
class InputAccountPanel;
class TipLoginPanel;

// The title, and the way to the island: a bar that names each step, and the questions that only the player can answer.
class LoginUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

    void ChangeLoadingSliderText(LoadingSliderTextType step);

    static constexpr float FAKE_LOADING_MAX_TIME = 1;          // over which the bar creeps through a silent step
    static constexpr float LOADING_BREAK_RESUME_DURATION = 1;  // over which it grows back after it was hidden

private:
    void ShowOnly(const Component* panel);
    void AskWhoIsThere();
    void OfferSignIn();
    void AnnounceButtonOnClick();
    void Verifying(int32_t current, int32_t total);
    void Downloading(int32_t current, int32_t total, const std::string& file, int32_t percent);
    void ShowProgress(float partOfStep);

    // One of these is shown at a time, or none.
    FirstLoginUI* firstloginPanel = nullptr;
    InputAccountPanel* inputAccountPanel = nullptr;
    GuestEnterGamePanel* guestEnterGamePanel = nullptr;
    TipLoginPanel* thirdpartyLoginPanel = nullptr;
    VeliskSlider* loadingSlider = nullptr;
    Label* loadingText = nullptr;
    Label* hintText = nullptr;
    Button* announceButton = nullptr;

    float fakeLoadingTimer = FAKE_LOADING_MAX_TIME;
    bool loadingSliderBreaked = false;
    float breakResumeTimer = 0;
};
