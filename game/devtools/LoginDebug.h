#pragma once
#include "engine/Names.h"

namespace GameProto {
enum Platform_type : int;
}

// Signs in as whoever a tester writes there, as if an outside platform had said so. Part of the makers' console; the
// server checks its accounts as always.
class LoginDebug : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    // After the sign-in, for whoever tries something with such accounts: the platform and the account's mark.
    static Event<GameProto::Platform_type, std::string>& Event_LoginDebugClick();

private:
    void OnLoginButtonClick();

    DropDown* loginTypeDropDown = nullptr;
    InputField* loginMarkInputField = nullptr;
    Button* loginButton = nullptr;
};
