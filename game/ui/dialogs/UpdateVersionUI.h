#pragma once
#include "game/ui/UIBase.h"

// Offers a newer version of the program. The panel stays open while the player downloads the new version.
class UpdateVersionUI : public UIBase {
public:
    void OnCreate() override;

    void ShowUI(std::function<void()> update, std::function<void()> cancel);

private:
    Button* FIELD(updateButton);
    Button* FIELD(cancleButton);

    std::function<void()> updateCallback, cancelCallback;
};
