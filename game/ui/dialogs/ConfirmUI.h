#pragma once
#include "game/ui/UIBase.h"

// Asks a question with the answers yes and no. The callback gets the answer once the dialog is closed; when other code
// closes the dialog, the answer is no.
class ConfirmUI : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

    // Like a label, these take a text or the id of one.
    void SetTitleText(const auto&... text)
    {
        title->SetText(text...);
        title->node->Parent()->SetActive(!title->Text().empty());  // the ribbon behind it
    }
    void SetContentText(const auto&... text) { content->SetText(text...); }
    void SetYesButtonText(const auto&... text) { yesText->SetText(text...); }
    void SetNoButtonText(const auto&... text) { noText->SetText(text...); }
    void RestYesButton(float seconds) { yesButton->Rest(seconds); }
    void SetCallback(std::function<void(bool)> answered) { callback = std::move(answered); }
    void SetNoButtonVisible(bool visible);      // moves the yes button to the middle, even if `visible` is true
    void SetIsDestructive(bool isDestructive);  // true: paints the no button green instead of the yes button

private:
    void Answer(bool yes);

    Label* FIELD(title);
    Label* FIELD(content);
    Button* FIELD(yesButton);
    Button* FIELD(noButton);
    Label* FIELD(yesText);
    Label* FIELD(noText);

    std::function<void(bool)> callback;
    Vec2 defaultYesButtonPosition;
};
