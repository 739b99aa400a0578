#pragma once
#include "game/ui/UIBase.h"

// Asks a new player for consent to the user agreement and the privacy policy, and shows both in full. Consent holds for
// every account on the device. If the player refuses, the game quits.
class AgreementUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    void SetCallback(std::function<void()> agreed) { callback = std::move(agreed); }

private:
    void ShowBrief(bool brief);
    void ShowDetail(int32_t title, int32_t content);
    void Agree();

    Node* agreementBrief = nullptr;
    Button* toUserAgreementButton = nullptr;
    Button* toPrivacyAgreementButton = nullptr;
    Button* briefRefuseButton = nullptr;
    Button* briefAgreeButton = nullptr;

    Node* agreementDetail = nullptr;
    Label* detailTitleText = nullptr;
    Label* detailContentText = nullptr;
    Button* detailRefuseButton = nullptr;
    Button* detailAgreeButton = nullptr;
    Button* backButton = nullptr;

    std::function<void()> callback;
};
