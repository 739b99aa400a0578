#pragma once
#include "engine/Names.h"

namespace GameProto {
enum Platform_type : int;
}

// Lets a tester sign in with any account of an outside platform, as if that platform had confirmed it. Part of the
// developer console. The server checks the account as always.
class LoginDebug : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    // Raised after such a sign-in, with the platform and the written account. Nothing listens to it yet.
    static inline GameEvent<GameProto::Platform_type, std::string> Event_LoginDebugClick;

private:
    void OnLoginButtonClick();

    DropDown* loginTypeDropDown = nullptr;
    InputField* loginMarkInputField = nullptr;
    Button* loginButton = nullptr;
};
