#pragma once
#include "engine/Names.h"

// Asks whether the player really wants to leave the alliance.
class ExitLeaguePanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void ShowUI();

    Event<> Event_OnConfirmButtonClick;

private:
    Button *confirmButton = nullptr, *cancelButton = nullptr;
};
