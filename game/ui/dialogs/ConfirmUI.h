#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/UIBase.h"

// Asks yes or no. The callback hears the answer once the dialog is closed; without one it just closes.
class ConfirmUI : public UIBase {
public:
    void Bind(engine::Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    void SetTitleText(std::string text) { title->SetText(std::move(text)); }
    void SetContentText(std::string text) { content->SetText(std::move(text)); }
    void SetYesButtonText(std::string text) { yesText->SetText(std::move(text)); }
    void SetNoButtonText(std::string text) { noText->SetText(std::move(text)); }
    void SetCallback(std::function<void(bool)> answered) { callback = std::move(answered); }
    void SetNoButtonVisible(bool visible);  // either way the other button moves to the middle

private:
    void Answer(bool yes);

    engine::Node* background = nullptr;
    engine::Label* title = nullptr;
    engine::Label* content = nullptr;
    engine::Button* yesButton = nullptr;
    engine::Button* noButton = nullptr;
    engine::Label* yesText = nullptr;
    engine::Label* noText = nullptr;

    std::function<void(bool)> callback;
    engine::Vec2 defaultYesButtonPosition;
};
