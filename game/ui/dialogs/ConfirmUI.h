#pragma once
#include "game/ui/UIBase.h"

// Asks a question with the answers yes and no. The callback gets the answer once the dialog is closed; when other code
// closes the dialog, the answer is no.
class ConfirmUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void OnHide() override;

    void SetTitleText(const std::string& text);  // without a title, the ribbon behind it is hidden
    void SetContentText(std::string text) { content->SetText(std::move(text)); }
    void SetYesButtonText(std::string text) { yesText->SetText(std::move(text)); }
    void SetNoButtonText(std::string text) { noText->SetText(std::move(text)); }
    void RestYesButton(float seconds) { yesButton->Rest(seconds); }
    void SetCallback(std::function<void(bool)> answered) { callback = std::move(answered); }
    void SetNoButtonVisible(bool visible);      // moves the yes button to the middle, even if `visible` is true
    void SetIsDestructive(bool isDestructive);  // true: paints the no button green instead of the yes button

private:
    void Answer(bool yes);

    Label* title = nullptr;
    Label* content = nullptr;
    Button* yesButton = nullptr;
    Button* noButton = nullptr;
    Label* yesText = nullptr;
    Label* noText = nullptr;

    std::function<void(bool)> callback;
    Vec2 defaultYesButtonPosition;
};
