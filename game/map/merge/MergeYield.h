#pragma once
#include <cstdint>
#include <vector>

struct MapObjectData;
struct MergeEventData;
namespace GameProto {
enum Random_action : int;
}

// One thing that comes out of a merge.
struct MergeData {
    MergeData(int32_t id, GameProto::Random_action actionType, int32_t needDiamondCount = 0);

    const MapObjectData* originData;  // null when there is no such object
    GameProto::Random_action actionType;
    int32_t needDiamondCount;  // above 0 it is offered for so many gems

    bool IsSpecialItem() const { return needDiamondCount > 0; }
};

// What merging so many gives: the more at once, the better.
struct MergeCounts {
    explicit MergeCounts(int members)
        : nextLevel(members % 5 / 3 + members / 5 * 2), leftovers(members < 5 ? members % 3 : (members - 3) % 5 / 4)
    {
    }
    int nextLevel, leftovers;
};

// Rolls once for the yield of a rule.
std::vector<MergeData> GetMergeData(const MergeEventData& rule);
