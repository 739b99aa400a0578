#pragma once
#include "engine/Names.h"

// Where players write the codes that news and festival letters hide. The web server knows the codes and has them sent
// to a player's game once.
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
