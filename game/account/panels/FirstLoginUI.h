#pragma once
#include "engine/Names.h"

class SignInButtons;

// Asks the player how to log in, when no account is stored or the last player has signed out: as a guest, or with an
// account of an outside platform.
class FirstLoginUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;

    Button* accountLoginBtn = nullptr;
    bool isNew = true;  // false after a sign-out: then the buttons report no registrations

private:
    Button* guestBtn = nullptr;
    Label* guestButtonText = nullptr;
    SignInButtons* signInButtons = nullptr;
};
