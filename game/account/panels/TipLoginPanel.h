#pragma once
#include "engine/Names.h"

// Invites whoever has signed out, or was refused, to sign in with the outside platform.
class TipLoginPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Started() override;

    void ShowUI() { node->SetActive(true); }
    void HideUI() { node->SetActive(false); }

private:
    Button* signInButton = nullptr;
    Label* tipLoginText = nullptr;
};
