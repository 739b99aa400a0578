#pragma once
#include <vector>

#include "engine/core/Owner.h"
#include "game/map/grid/Point.h"

class MapGrid;
class MapObject;

// What happens to the objects on the map while one of them is dragged over cells, and when it is dropped: it merges, or
// it takes its new place and pushes aside the objects there.
class ObjectDrop {
public:
    // Called when the dragged object comes over a cell, and when it leaves the cell. The first shows what would happen
    // if it were dropped there. The second ends that preview.
    static void DragStartChangePosition(MapObject& object, MapGrid* targetMapGrid);
    static void DragEndChangePosition();

    // Whether the object could stay there: on cured land from which all other objects can be pushed aside.
    static bool CheckCanBePlace(const MapObject& object, Point anchor);

    // Drops an object that stands on cells, with its anchor at `targetGrid`. `canPutInto` says whether it can stay
    // there; if so, `lastEffectiveArea` is the same cell, otherwise null.
    static void DragEnd(MapObject& object, MapGrid* targetGrid, MapGrid* lastEffectiveArea, bool canPutInto);
    static void MoveEnd(MapObject& object, MapGrid* targetGrid);  // the same when the player moves it by taps

    // An object that was moved has come to rest: it merges with its new neighbours if it can.
    static void AnimationOverCheckMerge(MapObject& object);
    // Merges the group that the object forms at this cell. False if there is none.
    static bool Merge(MapObject& object, MapGrid* grid);

    // Merges these free objects, wherever they are, at the place of the first one, and moves the camera there.
    static void MergeFromAfar(const std::vector<engine::Ref<MapObject>>& mergeList);

    static void BeingSqueezeAwayClearAssociation(MapObject& object);  // dragons at work there stop
    static void ReturnToCell(MapObject& object);                      // slides the object back to its own cells
    // Moves the view to an object that covers several cells if it is out of sight, as the nearest room for it often is.
    static void FollowLarge(const MapObject& object);
};
