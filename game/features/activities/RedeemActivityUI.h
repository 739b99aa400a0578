#pragma once
#include "engine/Names.h"

// The form for gift codes.
class RedeemActivityUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Init();

private:
    InputField* codeInputField = nullptr;
    Button* redeemButton = nullptr;
    Image* redeemButtonImage = nullptr;
    Label* redeemButtonText = nullptr;
};
