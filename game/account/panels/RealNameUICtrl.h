#pragma once
#include "game/ui/UIBase.h"

// Asks for the player's name and identity number, which prove his age. The panel closes when the server has accepted
// them.
class RealNameUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    // Opens the panel without a close button, for when the player has to prove his identity to play on. If the panel is
    // open already, what he has typed stays.
    static RealNameUICtrl* Demand();

    void SetCerifySuccessCallback(std::function<void()> action) { confirmCallBack = std::move(action); }
    void SetCloseButtonCallback(std::function<void()> action) { closeCallback = std::move(action); }

private:
    void SetCanBeClosed(bool can);
    void Clear();
    void Confirm();

    InputField* FIELD(idCardInput);
    InputField* FIELD(nameInput);
    Button* FIELD(comfirmButton);
    Button* FIELD(closeButton);

    std::function<void()> confirmCallBack, closeCallback;
};
