#pragma once
#include <cstdint>
#include <vector>

#include "engine/motion/Ease.h"
#include "game/map/grid/Point.h"

class MapGrid;
class MapObject;

// The rules of merging: which objects merge with each other, and at what distance and speed. Two of them are settings
// that the player can change for his island.
class MergeMgr {
public:
    static constexpr size_t MERGE_NEED_COUNT = 3;           // the fewest objects that merge, the dragged one included
    static constexpr float FLOATING_MERGE_DISTANCE = 1.2f;  // how near free objects must be, in world units
    static constexpr float MOVE_RATE = 0.4f;                // world units that members move towards the target
    static constexpr float MOVE_OFFSET = 0.3f;              // world units that objects in the way move aside
    static constexpr float SCALE_RATE = 1.2f;               // scale of the members in a preview
    static constexpr float IN_SITU_MOVE_TIME = 0.5f;        // seconds of the move towards the target, and of that back
    static constexpr float MERGE_MOVE_TIME = 0.5f;          // seconds in which the members come together
    static constexpr float GENERATE_MOVE_TIME = 0.2f;       // seconds in which a new object slides to its cell
    static constexpr float BACK_ORIPOS_TIME = 0.2f;         // seconds in which objects return after a preview
    static constexpr engine::Ease MOVE_EASE = engine::Ease::OutCubic;

    // Setting: a group forms only if the dragged object covers one of its kind. Always off outside the island.
    static bool IsOverlappingMerge();
    static void SetIsOverlappingMerge(bool on);
    // Setting: the results of a merge merge again with their neighbours. Always on outside the island.
    static bool IsContinuousMerge();
    static void SetIsContinuousMerge(bool on);
    // While this is on, merges leave no special balls. It is off when the game begins.
    static bool GenerateSpecialDisabled();
    static void SetGenerateSpecialDisabled(bool on);

    static bool IsObjectTypeEqual(const MapObject* ori, const MapObject* tar);
    static bool CanMerge(int32_t entityID, int32_t checkID);           // by the first one's MergeEventData
    static bool CanMerge(const MapObject* ori, const MapObject* tar);  // false if one of them has been unlocked
    static bool IsLevelMax(int32_t id);                                // this kind has no MergeEventData
    static bool IsExistSameTypeObject(const std::vector<MapGrid*>& grids, const MapObject* selectObj);
    static bool IsFirstClassDragonEgg(int32_t id);  // a dragon of level 2, which has just hatched from merged eggs

    // Whether a merge may not happen over these cells: something there is fought over, fixed or merging, or the land is
    // not cured.
    static bool CoverAreaNotValid(const std::vector<MapGrid*>& grids);
    static bool IsCoverAreaAllCured(const MapObject& object);

    static void AddScore(int32_t value);  // experience for the player

    // How many merges the chain has made so far. All objects share this number.
    static int32_t ContinuousMergCount();
    static void SetContinuousMergCount(int32_t count);
    static void BeginChain(const MapObject& object);  // with the object that is dragged or comes to rest
    // Leaves a combo ball from the second merge of a chain on.
    static void ShowContinuousMergeCount(int32_t count, Point point);
};
