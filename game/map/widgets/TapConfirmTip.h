#pragma once
#include "engine/Names.h"

class MapObject;

// The button over a thing that must not be used by mistake, for players who want to be asked. There is one, and any
// touch beside it takes it away.
class TapConfirmTip : public Component {
public:
    static void ShowClickConfirmButton(MapObject& object, std::function<void(MapObject&)> confirmed);
    static void Hide();

    void Bind(Binder& binder) override;
    void Created() override;
    void LateUpdate() override;

private:
    void PopUp();

    Group* animTran = nullptr;
    Button* confirmButton = nullptr;
    Ref<MapObject> tagert;
    std::function<void(MapObject&)> confirmed;
    Tween popping;
};
