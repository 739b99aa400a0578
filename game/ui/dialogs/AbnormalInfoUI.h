#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "game/ui/UIBase.h"

// Says that an alliance no longer is what the list showed. The callback, which looks for alliances anew, runs once the
// notice is closed.
class AbnormalInfoUI : public UIBase {
public:
    void Bind(engine::Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    void SetCallback(std::function<void()> closed) { callback = std::move(closed); }

private:
    engine::Node* background = nullptr;
    engine::Label* titleText = nullptr;
    engine::Label* contentText = nullptr;
    engine::Label* buttonText = nullptr;
    engine::Button* confirmButton = nullptr;

    std::function<void()> callback;
};
