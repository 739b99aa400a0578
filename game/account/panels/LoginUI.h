#pragma once
#include "game/account/LoginUIModel.h"
#include "game/ui/UIBase.h"

class BindTipPanel;
class FirstLoginUI;
class GuestEnterGamePanel;
class InputAccountPanel;
class TipLoginPanel;

// The title screen. It asks the player how to log in and for his name, and shows a loading bar until the island is
// there.
class LoginUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

    // Closes the panel if it is open. Its picture fades away, while the player can already play.
    static void FadeAway();

    void ChangeLoadingSliderText(LoadingSliderTextType step);

    // Starts the game, and offers to link an account until the island is there.
    void BindThirdpartyPanel();

    // Seconds in which the bar grows steadily through a step whose progress is unknown.
    static constexpr float FAKE_LOADING_MAX_TIME = 1;
    // Seconds in which the bar grows back to its value after it was hidden.
    static constexpr float LOADING_BREAK_RESUME_DURATION = 1;

private:
    Routine Fade();
    void ShowOnly(const Component* panel);
    void SignUpNewPlayer();
    void SignUp();
    void OfferSignIn();
    void AnnounceButtonOnClick();
    void ResUpdateMgr_Verifying(int32_t current, int32_t total);
    void ResUpdateMgr_Downloading(int32_t current, int32_t total, const std::string& file, int32_t percent);
    void ShowStepProgress(float partOfStep);

    BindTipPanel* FIELD(bindTipPanel);  // lies over the bar, which goes on behind it
    // At most one of the next five is shown at a time.
    FirstLoginUI* FIELD(firstloginPanel);
    InputAccountPanel* FIELD(inputAccountPanel);
    GuestEnterGamePanel* FIELD(guestEnterGamePanel);
    TipLoginPanel* FIELD(thirdpartyLoginPanel);
    VeliskSlider* FIELD(loadingSlider);
    Label* FIELD(loadingText);
    Button* FIELD(announceButton);

    float fakeLoadingTimer = FAKE_LOADING_MAX_TIME;
    bool isBarGrowingBack = false;
    float breakResumeTimer = 0;
};
