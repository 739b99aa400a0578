#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bubble over a dragon's head that shows how it feels at the beginning of a raid: alarmed or confused.
class MonsterTip : public ObjectWidget {
public:
    // `tipIndex` is 0 for alarmed and 1 for confused. Returns the seconds for which the bubble stays.
    static float Show(MapObject& monster, int32_t tipIndex);

private:
    Node* FIELD(animTran);
    Image* FIELD(tipIcon);
    Tween showing;
};
