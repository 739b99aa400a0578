#pragma once

class MapGrid;
class MapObject;

// Shows the group that would merge if the dragged object were dropped at a cell: its members grow and move a little
// towards the target, their cells are outlined, and objects in the way move aside. There is one preview at a time.
class MergePreview {
public:
    // Ends the last preview and shows the one for this cell. False when no group forms there.
    static bool Show(MapObject& object, MapGrid* grid);
    static bool IsShown();
    static void CancelMoveAnimation();  // ends the preview

    static void HideMergeTip();  // the bubble with the number of members
    static void RecycleAllMergeOutLine();
};
