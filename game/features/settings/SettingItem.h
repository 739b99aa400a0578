#pragma once
#include "engine/Names.h"
#include "game/features/settings/SettingModel.h"

// A row of the settings: a switch and, for some settings, a button that explains it.
class SettingItem : public Component {
public:
    void Bind(Binder& binder) override;
    void Created() override;
    void Enabled() override;

    Event<SettingItem&> Event_ShowSettingItemTip;

    SettingLeftItemType itemType{};
    Label *itemTitleText = nullptr, *itemONText = nullptr, *itemOFFText = nullptr;
    Image *swichButtonBackGroundImage = nullptr, *swichButtonValueImage = nullptr;
    Button *swichButton = nullptr, *helpButton = nullptr;

private:
    void OnSwichButtonClick();
    void RefshSwichButtonColor();
};
