#pragma once
#include "engine/Names.h"

class MapObject;

// What a monster thinks of what it sees, in a bubble over its head: first it is alarmed, later confused.
class MonsterTip : public Component {
public:
    static float Show(MapObject& monster, int32_t tipIndex);  // 0: alarmed; returns the seconds that it stays

    void Bind(Binder& binder) override;
    void LateUpdate() override;

private:
    void Hide();

    Node* animTran = nullptr;
    Image* tipIcon = nullptr;
    Ref<MapObject> mapObject;
};
