#pragma once

class MapGrid;
class MapObject;

// Shows the group that would merge if the dragged object were dropped at a cell: its members lean in and swell, their
// cells are outlined, what is in the way leans aside. There is one at a time.
class MergePreview {
public:
    // The object's cell has changed. Tells whether a group forms there.
    static bool Show(MapObject& object, MapGrid* grid);
    static void CancelMoveAnimation();

    static void HideMergeTip();
    static void RecycleAllMergeOutLine();
};
