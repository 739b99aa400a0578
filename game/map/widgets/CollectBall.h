#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bubble in which a monster carries what it has harvested. A tap on it makes the monster lay it down.
class CollectBall : public ObjectWidget {
public:
    static Ref<CollectBall> Show(MapObject& monster, int32_t id);
    void UnloadingMapObject();

    void Bind(Binder& binder) override;

private:
    SpriteView* mapObjectIcon = nullptr;
};
