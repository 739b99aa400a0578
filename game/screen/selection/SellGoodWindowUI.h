#pragma once
#include "game/ui/UIBase.h"

class MapObject;

// Asks the player before something valuable is sold.
class SellGoodWindowUI : public UIBase {
public:
    static void Open(MapObject& object);

    void Bind(Binder& binder) override;
    void OnCreate() override;

private:
    void Fill(MapObject& object);

    Label* desText = nullptr;
    Image *iconImage = nullptr, *subIconImage = nullptr;  // the second one shows what a special ball holds
    Button* okButton = nullptr;

    Ref<MapObject> sellingMapObject;
};
