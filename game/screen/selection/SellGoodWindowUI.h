#pragma once
#include "game/ui/UIBase.h"

class MapObject;

// Asks before something valuable is sold. It is opened with a Ref to the object.
class SellGoodWindowUI : public UIBase {
public:
    void Bind(Binder& binder) override;
    void OnCreate() override;
    void OnShow(std::any parameter) override;

private:
    Node* panel = nullptr;
    Label *titleText = nullptr, *desText = nullptr;
    Image* iconImage = nullptr;
    Button *okButton = nullptr, *cancelButton = nullptr;
    Label *okButtonText = nullptr, *cancelButtonText = nullptr;

    Ref<MapObject> sellingMapObject;
};
