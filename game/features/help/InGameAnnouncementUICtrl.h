#pragma once
#include "game/ui/UIBase.h"

class FAQView;

// The window of news. At the start of the game, loading continues once the player has closed it. The title screen can
// open it again.
class InGameAnnouncementUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    static bool FirstTimeShow();  // the player has not closed the window in this run yet
    void SetCallback(std::function<void()> closed) { callback = std::move(closed); }  // runs once

private:
    void OnCloseButtonClick();

    FAQView* FIELD(announcements);
    Button* FIELD(closeButton);

    std::function<void()> callback;
};
