#pragma once
#include "engine/core/Math.h"

class MapObject;

// Moves a thing without dragging it: the player touches it, then taps the free cell where it shall go.
class TapToMove {
public:
    static MapObject* ChoiceMoveMapObject();  // the one that the next tap on the map moves
    static void SetChoiceMoveMapObject(MapObject* object);

    // With an object: chooses it, or lets it go if it was chosen. Without: a tap on the map, which moves what is
    // chosen.
    static void ClickToMoveObject(engine::Vec2 place, MapObject* object);
};
