#pragma once
#include "game/ui/UIBase.h"

// The screen over map 900, on which makers try things without a chapter. Showing it builds that map (see ScreenMaps).
class TestChapterUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;

private:
    void OnExitButtonClick();

    Button* exitButton = nullptr;
};
