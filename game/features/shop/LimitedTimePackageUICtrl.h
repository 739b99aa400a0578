#pragma once
#include "game/ui/UIBase.h"

// Sells the parcel of LimitedTimePackageModel. It shows the first two things in it.
class LimitedTimePackageUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;
    void Update() override;

private:
    void RefreshUI();
    void RefreshPrice();
    void PlayRotateAnimation();
    void OpenInformation(size_t reward);
    void OnExchangeButtonClick();

    Label *remainingTime = nullptr, *needDiamond = nullptr;
    Button *exchangeButton = nullptr, *itemButton_1 = nullptr, *itemButton_2 = nullptr;
    Label *itemCount_1 = nullptr, *itemCount_2 = nullptr, *itemDes_2 = nullptr, *level = nullptr;
    Image *itemImage_1 = nullptr, *itemImage_2 = nullptr, *rarityImage = nullptr;
    Node *rotateLight = nullptr, *hourglassIcon_1 = nullptr, *hourglassIcon_2 = nullptr;
    Tween rotateTween, hourglassTween;
    bool playing = false;  // a purchase is under way, or was refused since the panel was shown
};
