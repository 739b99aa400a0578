#pragma once
#include "engine/Names.h"

// Invites to sign in where the channel that sold the game asks all further questions.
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
