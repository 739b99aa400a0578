#pragma once
#include "game/ui/UIBase.h"

enum class PlayerDataType;

// Opens when the player taps the gold or stone counter: tells how much there is, where it comes from and what it is
// for.
class ItemInfoUI : public UIBase {
public:
    static void Open(PlayerDataType currency);  // gold or stone

    void OnCreate() override;

private:
    void Fill(PlayerDataType currency);
    void GotoShop();

    PlayerDataType currencyType{};
    Label* FIELD(title);
    Image* FIELD(resourcesIcon);
    Label* FIELD(resourcesCurrentCount);
    VeliskSlider* FIELD(progress);
    Label* FIELD(getDes);
    Label* FIELD(spendDes);
    Button* FIELD(goStoreBtn);
};
