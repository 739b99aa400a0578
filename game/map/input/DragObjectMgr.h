#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class MapGrid;
class MapObject;

// Moves the object that the player drags. An object that stands on cells goes from cell to cell below the finger, as
// far as it fits there. Dragons and other free objects follow the finger itself.
class DragObjectMgr : public engine::Component {
public:
    void Created() override;

    // The object that the finger holds, whether it has been moved yet or not.
    static MapObject* DragObject();
    static void SetDragObject(MapObject* object);
    static bool StartResponse();  // a drag has started and not yet ended

    // `finger` is the place below the finger in the world.
    static void DragStart(engine::Vec2 finger);
    static void DragMove(engine::Vec2 finger);
    static void DragEnd(engine::Vec2 finger);
    static void PutBack();  // ends the drag as if the object had never been moved

    // Called when a cell is about to die: an object that is held over it is put down first if no other stands there.
    static void BecomesDeathTrapCauseDragEnd(const MapGrid& cell);
};
