#pragma once
#include "engine/core/Math.h"

class MapObject;

// Moves an object without dragging it: the player touches the object, then taps the free cell where it shall go.
class TapToMove {
public:
    static MapObject* ChoiceMoveMapObject();  // the object that the next tap on the map moves
    static void SetChoiceMoveMapObject(MapObject* object);

    // With an object: chooses it, or releases it if it is chosen already. With null: the player tapped the map, and the
    // chosen object moves there.
    static void ClickToMoveObject(engine::Vec2 place, MapObject* object);
};
