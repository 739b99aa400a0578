#pragma once
#include "engine/Names.h"
#include "engine/scene/Area.h"

class RectTransformAddon {
public:
    // The rectangle stays where it is on the screen.
    static void SetPivot(Node* rectangle, Vec2 pivot)
    {
        if (rectangle) rectangle->MakeArea().SetPivot(pivot, engine::Area::Keep::Place);
    }
};
