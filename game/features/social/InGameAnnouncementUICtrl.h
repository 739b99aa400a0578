#pragma once
#include "game/ui/UIBase.h"

class FAQView;

// The news. At the start the game waits until the player has read them; later the title screen shows them again.
class InGameAnnouncementUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    static bool FirstTimeShow();  // until they have been closed once in this run

private:
    void OnCloseButtonClick();

    Node* background = nullptr;
    FAQView* announcements = nullptr;
    Button* closeButton = nullptr;
};
