#pragma once
#include "game/net/Request.h"
#include "game/ui/UIBase.h"

namespace GameProto {
class Id_card_cert_response;
}

// Lets the server check the player's name and identity number. After three failures the player has to wait until
// tomorrow.
class RealNameUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    // Opens the panel without a close button, for when the player has to prove his identity to play on. If the panel is
    // open already, what he has typed stays.
    static RealNameUICtrl* Demand();

    void SetCerifySuccessCallback(std::function<void()> action) { confirmCallBack = std::move(action); }
    void SetCloseButtonCallback(std::function<void()> action) { closeCallback = std::move(action); }

    static constexpr int32_t Max_Verify_Count = 3;

private:
    void SetCanBeClosed(bool can);
    void Confirm();
    void Answered(const GameProto::Id_card_cert_response& reply, const std::string& idCard);
    void CountFailure();

    Node* background = nullptr;
    InputField* idCardInput = nullptr;
    InputField* nameInput = nullptr;
    Button* comfirmButton = nullptr;
    Button* closeButton = nullptr;

    std::function<void()> confirmCallBack, closeCallback;
    Request verification;
};
