#pragma once
#include "game/features/stamina/APOfferUI.h"

// Tells when the next action point comes back, and sells all that are missing.
class APNotFullUICtrl : public APOfferUI {
public:
    void OnShow() override;
    void Update() override;

    // Runs `call` after the next purchase. If the server refuses that purchase, `call` is dropped.
    void SetCallback(std::function<void()> call) { callback = std::move(call); }

protected:
    int32_t WantedAP() const override;
    void Buy(int32_t points) override;

private:
    Label* FIELD(refreshTime);

    std::function<void()> callback;
};
