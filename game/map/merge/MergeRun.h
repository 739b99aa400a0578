#pragma once
#include <memory>
#include <string>
#include <vector>

#include "game/map/grid/Point.h"
#include "game/map/merge/MergeGroup.h"
#include "game/map/merge/MergeYield.h"
#include "game/map/records/ObjectReport.h"

// Carries out a merge: the members come together, disappear and leave the results, which may start the next merge of a
// chain. It keeps what it needs to know of the members, which are gone before it ends.
class MergeRun : public std::enable_shared_from_this<MergeRun> {
public:
    static void Start(MergeGroup group);  // the results appear half a second later
    // Draws for the extra egg that a merge of `mergeId` may bring while the dragon nursery is on, but without a merge.
    // The egg appears near the point.
    static void MonsterMergeActivityBuild(ObjectReport& report, int32_t mergeId, Point point);

private:
    explicit MergeRun(MergeGroup group);

    void MoveMapObjectToMerge();
    void GenerateObject();
    void ReleaseLeftovers(int count);
    int32_t DeleteObject(ObjectReport& report);  // removes the members; returns how many cells were cured by that
    void MoveSqueezedObject(ObjectReport& report);
    void GenerateNextLevelObject(ObjectReport& report, int count);
    void GenerateMapObject(const MergeData& result, ObjectReport& report);
    void GenerateFreeObject(const MapObjectData& row, ObjectReport& report);
    void ContinueMerge(const MapGrid* resultCell);

    MergeGroup group;
    MapGrid* target;
    Point footprint;                  // how many cells the dragged object covers along x and y
    bool isFree;                      // the members stand on no cells
    int32_t id;                       // of the dragged object, whose MergeEventData says what comes out
    std::vector<MapGrid*> usedCells;  // the members' cells, then those of the results
    std::vector<engine::Ref<MapObject>> results;
    std::vector<MergeData> withoutRoom;  // results that found no free cell
    std::string monsterName;             // of the first merged dragon that has one; all new ones get it
};
