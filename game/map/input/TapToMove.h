#pragma once
#include "engine/core/Math.h"

class MapObject;

// Moves an object without dragging it: the player touches the object, then taps the free cell where it shall go.
class TapToMove {
public:
    static MapObject* ChoiceMoveMapObject();  // the object that the next tap on the map moves

    // With an object: remembers which part of it the player touched. With null: he tapped the map, and the chosen
    // object moves there.
    static void ClickToMoveObject(engine::Vec2 place, MapObject* object);
};
