#pragma once
#include "engine/ui/Button.h"
#include "game/ui/UIBase.h"

// Offers a newer version of the program. It stays open while the player fetches that.
class UpdateVersionUI : public UIBase {
public:
    void Bind(engine::Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    void ShowUI(std::function<void()> update, std::function<void()> cancel);

private:
    engine::Node* background = nullptr;
    engine::Button* updateButton = nullptr;
    engine::Button* cancleButton = nullptr;

    std::function<void()> updateCallback, cancleCallback;
};
