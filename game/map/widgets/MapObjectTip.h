#pragma once
#include "engine/Names.h"

// A short text over an object on the map. It begins to fade at once.
class MapObjectTip : public Component {
public:
    static void Show(const std::string& text, Vec3 place);

private:
    Group* FIELD(canvasGroup);
    Label* FIELD(tipText);
};
