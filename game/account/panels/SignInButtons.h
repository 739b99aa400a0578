#pragma once
#include "engine/Names.h"
#include "engine/ui/Layout.h"

namespace GameProto {
enum Platform_type : int;
}

// A button in the look of an outside platform.
class ThirdpartyButton : public Component {
public:
    void Bind(Binder& binder) override;
    void Show(GameProto::Platform_type platform);

    Button* button = nullptr;

private:
    Image *buttonImage = nullptr, *buttonIcon = nullptr;
    Label* buttonText = nullptr;
};

// A button for each outside platform with which players can sign in on this device. The template may put other buttons
// before them.
class SignInButtons : public engine::Layout {
public:
    void Bind(Binder& binder) override;
    void Created() override;

    Event<GameProto::Platform_type> Event_Chosen;
};
