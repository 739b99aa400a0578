#pragma once
#include "engine/Names.h"

// Lets the player log in with the name and password of an account that the server has created.
class InputAccountPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;

    Button* backBtn = nullptr;

private:
    void OnLoginBtnClick();

    Button* loginBtn = nullptr;
    InputField* accountField = nullptr;
    InputField* passwordField = nullptr;
};
