#pragma once
#include "game/ui/UIBase.h"

// Tells the player that an alliance has changed since the list of alliances was loaded, and cannot be joined now. The
// callback, which searches for alliances again, runs once the notice is closed.
class AbnormalInfoUI : public UIBase {
public:
    void OnCreate() override;

    void SetCallback(std::function<void()> closed) { callback = std::move(closed); }

private:
    Button* FIELD(confirmButton);

    std::function<void()> callback;
};
