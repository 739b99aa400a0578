#pragma once
#include "game/ui/UIBase.h"

// Tells the player why the game is closed. Closing the notice asks the web server whether it is open again.
class UrgentAnnouncementUICtrl : public UIBase {
public:
    void OnCreate() override;
    bool GoBack() override { return false; }  // the button asks the web server again

    void SetContent(const std::string& title, const std::string& content, std::function<void()> closeCallback);

private:
    Label* FIELD(titleText);
    Node* FIELD(view);
    Label* FIELD(contentText);
    Button* FIELD(closeButton);

    std::function<void()> callback;
};
