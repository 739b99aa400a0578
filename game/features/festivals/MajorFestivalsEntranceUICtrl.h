#pragma once
#include "game/ui/UIBase.h"

// The window with the ways into the large festival: its islands, the glory pass and the lottery. The buttons of pass
// and lottery are animated while rewards or tickets wait there.
class MajorFestivalsEntranceUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

private:
    // The animations of a button: it swells and shrinks, and light runs over it.
    struct Highlight {
        Tween breath, light;
    };
    void Play(Highlight& highlight, Node* button, Image* streamer, bool isOn);
    void RefreshHighlights();

    // The names with `easter` belong to the button of the glory pass.
    Button *easterEnterButton = nullptr, *levelChangeEnterButton = nullptr, *luckyChallengeEnterButton = nullptr;
    Label *titleText = nullptr, *titleTimeText = nullptr;
    Node* easterEnterBreath = nullptr;
    Image* easterStreamerImage = nullptr;
    Label* levelChangeEnterButtonText = nullptr;
    Node* luckyChallengeEnterBreath = nullptr;
    Image* luckyStreamerImage = nullptr;

    Highlight gloryHighlight, luckyHighlight;
};
