#pragma once
#include "game/ui/UIBase.h"

// What a tap on the gold or stone counter tells: how much there is, where it comes from and what it is for. It is
// opened with a PlayerDataType.
class ItemInfoUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow(std::any currency) override;

private:
    void GotoShop();

    Node* animBg = nullptr;
    Label* title = nullptr;
    Image* resourcesIcon = nullptr;
    Label* resourcesCurrentCount = nullptr;
    VeliskSlider* progress = nullptr;
    Label *getText = nullptr, *getDes = nullptr;
    Label *spendText = nullptr, *spendDes = nullptr;
    Button *closeBtn = nullptr, *goStoreBtn = nullptr;
    Label* goStoreText = nullptr;
};
