#pragma once
#include "engine/Names.h"

// The form for gift codes.
class RedeemActivityUI : public Component {
public:
    void Created() override;
    void Init();

private:
    InputField* FIELD(codeInputField);
    Button* FIELD(redeemButton);
    Image* FIELD(redeemButtonImage);
    Label* FIELD(redeemButtonText);
};
