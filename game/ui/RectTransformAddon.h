#pragma once
#include "engine/Names.h"
#include "engine/scene/Area.h"

class RectTransformAddon {
public:
    // Changes the pivot without moving the rectangle on the screen.
    static void SetPivot(Node* rectangle, Vec2 pivot)
    {
        if (rectangle) rectangle->MakeArea().SetPivot(pivot, engine::Area::Keep::Place);
    }
};
