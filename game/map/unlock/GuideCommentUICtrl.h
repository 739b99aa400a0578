#pragma once
#include "game/ui/UIBase.h"

struct MapUnlockData;

// Gives the player a present for land that was opened, and then asks for a rating of the game.
class GuideCommentUICtrl : public UIBase {
public:
    static void Open(const MapUnlockData& land);

    void Bind(Binder& binder) override;
    void OnCreate() override;

    Image* iconImage = nullptr;
    Button* recieveButton = nullptr;
    Label* countText = nullptr;

private:
    void Fill(const MapUnlockData& opened);
    void OnRecieveClick();

    const MapUnlockData* land = nullptr;  // the opened land that the present is for
};
