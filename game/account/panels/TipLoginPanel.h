#pragma once
#include "engine/Names.h"

// Invites the player to sign in, if the store or platform that the game came from has its own login dialogue.
class TipLoginPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Started() override;

    static void SignIn();

    Button* thirdpartyLoginButton = nullptr;
    Label* tipLoginText = nullptr;
};
