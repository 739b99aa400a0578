#pragma once
#include "game/ui/UIBase.h"

// Stands before a map while it is being built, and gives a hint for the time.
class MainAndChapterSwichUICtrl : public UIBase {
public:
    static void Cover();  // until the map stands; the first one comes up behind the title

    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow() override;

    Node *tipGroup = nullptr, *plunderGroup = nullptr;
    Label* desText = nullptr;
};
