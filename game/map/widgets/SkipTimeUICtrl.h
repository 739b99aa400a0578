#pragma once
#include "game/ui/UIBase.h"

class MapObject;

// The panel that offers to pay gems instead of waiting: the dragons in a house wake at once, or a building site is
// finished.
class SkipTimeUICtrl : public UIBase {
public:
    static void Offer(MapObject& object);

    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnHide() override;
    void Update() override;

private:
    void Fill(MapObject& object);
    int32_t Price() const;
    void ShowPrice(int32_t price);
    void OnGemButtonClick();

    Node* tutorialFinger = nullptr;
    Label *titleText = nullptr, *contentText = nullptr, *gemCount = nullptr;
    Button* gemButton = nullptr;
    Image* picture = nullptr;

    Ref<MapObject> currentMapObject;
    int32_t shownPrice = 0;
};
