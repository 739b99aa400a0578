#pragma once
#include "game/ui/UIBase.h"

struct MapUnlockData;

// Gives the player a present for land that was opened, and then asks for a rating of the game.
class GuideCommentUICtrl : public UIBase {
public:
    static void Open(const MapUnlockData& land);

    void OnCreate() override;

    Image* FIELD(iconImage);
    Button* FIELD(recieveButton);
    Label* FIELD(countText);

private:
    void Fill(const MapUnlockData& opened);
    void OnRecieveClick();

    const MapUnlockData* land = nullptr;  // the opened land that the present is for
};
