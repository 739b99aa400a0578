#pragma once
#include "engine/Names.h"

class MapObject;

// The bubble in which a monster carries what it has harvested. A tap on it makes the monster lay it down.
class CollectBall : public Component {
public:
    static Ref<CollectBall> Show(MapObject& monster, int32_t id);
    void UnloadingMapObject();
    void Hide();

    void Bind(Binder& binder) override;
    void LateUpdate() override;

private:
    SpriteView* mapObjectIcon = nullptr;
    Ref<MapObject> monsterObject;
};
