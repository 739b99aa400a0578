#pragma once
#include "engine/Names.h"

// Signs in as whoever a tester writes there, as if an outside platform had said so. Part of the makers' console; the
// server checks its accounts as always.
class LoginDebug : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    void OnLoginButtonClick();

    DropDown* loginTypeDropDown = nullptr;
    InputField* loginMarkInputField = nullptr;
    Button* loginButton = nullptr;
};
