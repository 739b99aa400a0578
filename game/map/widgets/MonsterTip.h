#pragma once
#include "game/map/widgets/ObjectWidget.h"

// What a monster thinks of what it sees, in a bubble over its head: first it is alarmed, later confused.
class MonsterTip : public ObjectWidget {
public:
    static float Show(MapObject& monster, int32_t tipIndex);  // 0: alarmed; returns the seconds that it stays

    void Bind(Binder& binder) override;

private:
    Node* animTran = nullptr;
    Image* tipIcon = nullptr;
    Tween showing;
};
