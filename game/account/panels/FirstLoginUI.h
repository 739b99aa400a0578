#pragma once
#include "engine/Names.h"

class SignInButtons;

// Asks who is there, when the game does not know or the last player has signed out: a guest, or somebody whom an
// outside platform knows.
class FirstLoginUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;

    Button* accountLoginBtn = nullptr;

private:
    Button* guestBtn = nullptr;
    SignInButtons* signInButtons = nullptr;
};
