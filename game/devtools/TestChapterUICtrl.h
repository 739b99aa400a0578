#pragma once
#include "game/ui/UIBase.h"

// The screen over map 900, the developers' test map, which belongs to no chapter. Showing it builds that map (see
// ScreenMaps).
class TestChapterUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;

private:
    void OnExitButtonClick();

    Button* exitButton = nullptr;
};
