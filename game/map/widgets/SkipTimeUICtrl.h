#pragma once
#include "game/ui/UIBase.h"

class MapObject;

// The panel that offers to pay gems instead of waiting: the dragons in a house wake at once, or a building site is
// finished.
class SkipTimeUICtrl : public UIBase {
public:
    static void Offer(MapObject& object);

    void OnCreate() override;
    void OnHide() override;
    void Update() override;

private:
    void Fill(MapObject& object);
    int32_t Price() const;
    void ShowPrice(int32_t price);
    void OnGemButtonClick();

    Node* FIELD(tutorialFinger);
    Label *FIELD(titleText), *FIELD(contentText), *FIELD(gemCount);
    Button* FIELD(gemButton);
    Image* FIELD(picture);

    Ref<MapObject> currentMapObject;
    int32_t shownPrice = 0;
};
