#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class MapGrid;
class MapObject;

// Moves the object that the player drags. What stands on cells jumps from cell to cell below the finger, as far as it
// fits there; free objects follow the finger itself.
class DragObjectMgr : public engine::Component {
public:
    void Bind(engine::Binder& binder) override;
    void Created() override;

    // The object that was picked up, be it moved yet or not.
    static MapObject* DragObject();
    static void SetDragObject(MapObject* object);
    static bool StartResponse();  // a drag has started and not yet ended

    // With places of the world, below the finger.
    static void DragStart(engine::Vec2 finger);
    static void DragMove(engine::Vec2 finger);
    static void DragEnd(engine::Vec2 finger);

    // A cell is about to die: an object that is held over it is put down first.
    static void BecomesDeathTrapCauseDragEnd(const MapGrid& cell);
};
