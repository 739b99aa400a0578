#pragma once
#include <cstdint>
#include <vector>

#include "engine/motion/Ease.h"
#include "game/map/grid/Point.h"

class MapGrid;
class MapObject;

// Which things belong together, and how merging is set up. On the island two of its rules are the player's choice.
class MergeMgr {
public:
    static constexpr size_t MERGE_NEED_COUNT = 3;           // the dragged object included
    static constexpr float FLOATING_MERGE_DISTANCE = 1.2f;  // of free objects, in world units
    static constexpr float MOVE_RATE = 0.4f;                // how far a previewed group leans in
    static constexpr float MOVE_OFFSET = 0.3f;              // how far what is in the way leans aside
    static constexpr float SCALE_RATE = 1.2f;               // to which a previewed group swells
    static constexpr float IN_SITU_MOVE_TIME = 0.5f;        // one way of that
    static constexpr float MERGE_MOVE_TIME = 0.5f;          // until the group is together
    static constexpr float GENERATE_MOVE_TIME = 0.2f;       // of a new object to its cell
    static constexpr float BACK_ORIPOS_TIME = 0.2f;
    static constexpr engine::Ease MOVE_EASE = engine::Ease::OutCubic;

    // A group forms only where the dragged object covers one of its kind. Never outside the island.
    static bool IsOverlappingMerge();
    static void SetIsOverlappingMerge(bool on);
    // What a merge made merges on with its neighbours. Always outside the island.
    static bool IsContinuousMerge();
    static void SetIsContinuousMerge(bool on);

    static bool IsObjectTypeEqual(const MapObject* ori, const MapObject* tar);
    static bool CanMerge(int32_t entityID, int32_t checkID);  // asks the first one's rule
    static bool CanMerge(const MapObject* ori, const MapObject* tar);
    static bool IsLevelMax(int32_t id);  // there is nothing it could become
    static bool IsExistSameTypeObject(const std::vector<MapGrid*>& grids, const MapObject* selectObj);
    static bool IsFirstClassDragonEgg(int32_t id);

    // Whether a merge may not happen over these cells: something there is fought over, fixed or merging, or the land is
    // not cured.
    static bool CoverAreaNotValid(const std::vector<MapGrid*>& grids);
    static bool IsCoverAreaAllCured(const MapObject& object);

    static void AddScore(int32_t value);
    // Leaves a combo ball from the second merge of a chain on.
    static void ShowContinuousMergeCount(int32_t count, Point point);
};
