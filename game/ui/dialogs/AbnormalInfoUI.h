#pragma once
#include "game/ui/UIBase.h"

// Says that an alliance no longer is what the list showed. The callback, which looks for alliances anew, runs once the
// notice is closed.
class AbnormalInfoUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    void SetCallback(std::function<void()> closed) { callback = std::move(closed); }

private:
    Node* background = nullptr;
    Label* titleText = nullptr;
    Label* contentText = nullptr;
    Label* buttonText = nullptr;
    Button* confirmButton = nullptr;

    std::function<void()> callback;
};
