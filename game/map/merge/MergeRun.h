#pragma once
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "game/map/grid/Point.h"
#include "game/map/merge/MergeGroup.h"
#include "game/map/merge/MergeYield.h"
#include "game/map/records/ObjectReport.h"

// A merge from the moment in which it is decided until its result stands on the map, and on to the next one of the
// chain. It keeps what it needs of its members, for these are gone before it is over.
class MergeRun : public std::enable_shared_from_this<MergeRun> {
public:
    // The members come together at their target, and half a second later they have become something else.
    // Each merge that follows from it counts one more of its chain, whatever else the player merges meanwhile.
    static void Start(MergeGroup group, int32_t continuousMergCount = 1);

private:
    MergeRun(MergeGroup group, int32_t continuousMergCount);

    void Gather();
    void GenerateObject();
    void ReleaseLeftovers(int count);
    int32_t DeleteObject(ObjectReport& report);  // the number of cells that it cures
    void MoveSqueezedObject(ObjectReport& report);
    void GenerateNextLevelObject(ObjectReport& report, int count);
    void Place(const MergeData& result, ObjectReport& report);
    void PlaceFree(const MapObjectData& row, ObjectReport& report);
    void ContinueMerge(const MapGrid* first);

    MergeGroup group;
    MapGrid* target;
    Point footprint;  // of the dragged one, in cells
    bool isFree;      // its members stand on no cells
    int32_t id;       // whose rule decides
    int32_t continuousMergCount;
    std::vector<MapGrid*> lastMoveGridList;  // the members' cells, then those of what was made
    std::vector<engine::Ref<MapObject>> lastMergeGenerated;
    std::vector<MergeData> withoutRoom;
    std::deque<std::string> names;  // of merged monsters, for those that they become
};
