#pragma once
#include <cstdint>
#include <vector>

struct MapObjectData;
struct MergeEventData;
namespace GameProto {
enum Random_action : int;
}

// One object that comes out of a merge.
struct MergeData {
    MergeData(int32_t id, GameProto::Random_action actionType, int32_t needDiamondCount = 0);

    const MapObjectData* originData;  // null when there is no such object
    GameProto::Random_action actionType;
    int32_t needDiamondCount;  // above 0: the object comes in a special ball, which costs so many gems

    bool IsSpecialItem() const { return needDiamondCount > 0; }
};

// How many objects of the next level a merge of so many members gives, and how many of the old level are left over. The
// more members at once, the better: 3 give 1, 5 give 2.
struct MergeCounts {
    explicit MergeCounts(int members);

    int nextLevel, leftovers;
};

// Rolls for what comes out in place of one object of the next level: mostly that object, and sometimes others.
std::vector<MergeData> GetMergeData(const MergeEventData& rule);
