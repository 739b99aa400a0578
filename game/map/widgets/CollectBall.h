#pragma once
#include "game/map/widgets/ObjectWidget.h"

// The bubble in which a dragon carries what it has harvested. A tap on the bubble makes the dragon lay down its load.
class CollectBall : public ObjectWidget {
public:
    static Ref<CollectBall> Show(MapObject& monster, int32_t id);
    void UnloadingMapObject();

private:
    SpriteView* FIELD(mapObjectIcon);
};
