#pragma once
#include "engine/Names.h"

class SignInButtons;

// Offers guests to link an outside account, by which they find their island again on any device.
class BindTipPanel : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;

private:
    Button* closeButton = nullptr;
    SignInButtons* signInButtons = nullptr;
};
