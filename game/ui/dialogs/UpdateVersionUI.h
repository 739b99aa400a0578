#pragma once
#include "game/ui/UIBase.h"

// Offers a newer version of the program. It stays open while the player fetches that.
class UpdateVersionUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    void ShowUI(std::function<void()> update, std::function<void()> cancel);

private:
    Node* background = nullptr;
    Button* updateButton = nullptr;
    Button* cancleButton = nullptr;

    std::function<void()> updateCallback, cancleCallback;
};
