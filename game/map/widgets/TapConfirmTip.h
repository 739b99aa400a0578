#pragma once
#include "engine/Names.h"

class MapObject;

// The button that confirms a tap on an object which must not be used by mistake, for players who want to be asked.
// There is only one such button, and the next touch of the map hides it.
class TapConfirmTip : public Component {
public:
    static void ShowClickConfirmButton(MapObject& object, std::function<void(MapObject&)> confirmed);
    static void Hide();

    void Created() override;
    void LateUpdate() override;

private:
    void PopUp();

    Group* FIELD(animTran);
    Button* FIELD(clickConfirmButton);
    Ref<MapObject> target;
    std::function<void(MapObject&)> confirmed;
    Tween popping;
};
