#pragma once
#include <vector>

#include "engine/core/Owner.h"
#include "game/map/grid/Point.h"

class MapGrid;
class MapObject;

// What happens to the things on the map while one of them is dragged over the cells, and when it is dropped: it merges,
// or it takes its place and pushes aside what stands there.
class ObjectDrop {
public:
    // The cell under the dragged object has changed: to this one, and before from the last. Whether it would merge.
    static bool DragStartChangePosition(MapObject& object, MapGrid* targetMapGrid);
    static void DragEndChangePosition();

    // Whether it could stay there: on living land, where everything else can step aside.
    static bool CheckCanBePlace(const MapObject& object, Point anchor);

    // The end of a drag over cells: the one under the finger, and the last over which the object could stay.
    static void DragEnd(MapObject& object, MapGrid* targetGrid, MapGrid* lastEffectiveArea, bool canPutInto);
    static void MoveEnd(MapObject& object, MapGrid* targetGrid);  // of a move by taps

    // An object that was moved has come to rest: it merges with its new neighbours if it can.
    static void AnimationOverCheckMerge(MapObject& object);
    // Merges where the object would form a group; false when there is none.
    static bool Merge(MapObject& object, MapGrid* grid);

    // Merges these free things, wherever they are, into the first one, and the player sees it.
    static void MergeFromAfar(const std::vector<engine::Ref<MapObject>>& mergeList);

    static void BeingSqueezeAwayClearAssociation(MapObject& object);
    static void ReturnToCell(MapObject& object);  // its picture goes back to where it stands
};
