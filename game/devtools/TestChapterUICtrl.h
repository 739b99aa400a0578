#pragma once
#include "game/ui/UIBase.h"

// Stands over the chapter map 900, which makers play by itself. Showing it begins that chapter.
class TestChapterUICtrl : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;

private:
    void OnExitButtonClick();

    Button* exitButton = nullptr;
};
