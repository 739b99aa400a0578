#pragma once
#include "engine/Names.h"

// The form for gift codes, which players find in news and in letters about festivals. The web server knows the codes,
// and gives each player the gift of a code once.
class RedeemActivityUI : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Init();

private:
    void OnRedeemButtonClick();

    InputField* codeInputField = nullptr;
    Button* redeemButton = nullptr;
    Image* redeemButtonImage = nullptr;
    Label* redeemButtonText = nullptr;
};
