#pragma once
#include "game/ui/UIBase.h"

// The ways into the large festival: its islands, the glory pass and the lottery. Where something waits, the button
// beckons.
class MajorFestivalsEntranceUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

private:
    // A light runs over it while it beckons.
    struct Beckoning {
        Tween breath, light;
    };
    void Beckon(Beckoning& motion, Node* button, Image* streamer, bool isOn);
    void RefreshBeckoning();

    Node* panel = nullptr;
    Button *closeButton = nullptr, *easterEnterButton = nullptr, *levelChangeEnterButton = nullptr,
           *luckyChallengeEnterButton = nullptr;
    Label *titleText = nullptr, *titleTimeText = nullptr;
    Label *easterTitleText = nullptr, *easterEnterButtonText = nullptr;
    Node* easterEnterBreath = nullptr;
    Image* easterStreamerImage = nullptr;
    Label *levelChangeTitleText = nullptr, *levelChangeEnterButtonText = nullptr;
    Label *luckyChallengeTitleText = nullptr, *luckyChallengeButtonText = nullptr;
    Node* luckyChallengeEnterBreath = nullptr;
    Image* luckyStreamerImage = nullptr;

    Beckoning easter, lucky;
};
