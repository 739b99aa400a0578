#pragma once
#include "engine/Names.h"

// Asks a new player for a name, and proposes one.
class GuestEnterGamePanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    void Enabled() override;

    Button* backBtn = nullptr;

private:
    void OnStartBtnClick();

    Button* randomNameBtn = nullptr;
    Button* startBtn = nullptr;
    InputField* inputName = nullptr;
    Node* accountInfo = nullptr;  // shown only to people who review the game for a store
    Label* accountValue = nullptr;
    Label* passwordValueText = nullptr;
};
