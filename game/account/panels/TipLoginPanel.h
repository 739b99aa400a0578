#pragma once
#include "engine/Names.h"

// Invites the player to sign in, for channels that ask the player themselves how to log in.
class TipLoginPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Started() override;

    static void SignIn();

private:
    Button* signInButton = nullptr;
    Label* tipLoginText = nullptr;
};
