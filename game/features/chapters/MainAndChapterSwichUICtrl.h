#pragma once
#include "game/ui/UIBase.h"

// Covers the screen while a map is being loaded, and shows a hint meanwhile.
class MainAndChapterSwichUICtrl : public UIBase {
public:
    // Stays until the map is ready. Does nothing at login, where the login screen covers the first map.
    static void Cover();

    void OnCreate() override;
    void OnShow() override;

    Node *FIELD(tipGroup), *FIELD(plunderGroup);
    Label* FIELD(desText);
};
