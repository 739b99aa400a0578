#pragma once
#include "game/ui/UIBase.h"

class MapObject;

// Asks the player before something valuable is sold.
class SellGoodWindowUI : public UIBase {
public:
    static void Open(MapObject& object);

    void OnCreate() override;

private:
    void Fill(MapObject& object);

    Label* FIELD(desText);
    Image *FIELD(iconImage), *FIELD(subIconImage);  // the second one shows what a special ball holds
    Button* FIELD(okButton);

    Ref<MapObject> sellingMapObject;
};
