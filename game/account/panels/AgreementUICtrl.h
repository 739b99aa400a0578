#pragma once
#include "game/ui/UIBase.h"

// Asks a new player for consent to the user agreement and the privacy policy, and shows both in full. Consent holds for
// every account on the device. If the player refuses, the game quits.
class AgreementUICtrl : public UIBase {
public:
    void OnCreate() override;
    void OnShow() override;

    void SetCallback(std::function<void()> agreed) { callback = std::move(agreed); }

private:
    void ShowBrief(bool brief);
    void ShowDetail(int32_t title, int32_t content);
    void Agree();

    Node* FIELD(agreementBrief);
    Button* FIELD(toUserAgreementButton);
    Button* FIELD(toPrivacyAgreementButton);
    Button* FIELD(briefRefuseButton);
    Button* FIELD(briefAgreeButton);

    Node* FIELD(agreementDetail);
    Label* FIELD(detailTitleText);
    Label* FIELD(detailContentText);
    Button* FIELD(detailRefuseButton);
    Button* FIELD(detailAgreeButton);
    Button* FIELD(backButton);

    std::function<void()> callback;
};
