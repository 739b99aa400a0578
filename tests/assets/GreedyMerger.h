#pragma once
#include <cstdint>
#include <map>
#include <random>
#include <set>
#include <utility>
#include <vector>

#include "game/map/records/MapDataCache.h"
#include "game/tables/Loot.h"

// A simulated player who does nothing but merge, three objects at a time, those of the lowest level first. It needs
// only a map and the tables, not the running game. Objects on living land have no places and can join any merge. Those
// on dead land join a merge where they lie, or wake up when their cell is healed.
class GreedyMerger {
public:
    GreedyMerger(const MapDataCache& map, uint32_t seed);

    bool Merge();  // false when nothing is left to merge
    int32_t exp = 0;
    size_t LivingCells() const { return living.size(); }

private:
    using Cell = std::pair<int32_t, int32_t>;
    struct Group {
        int32_t id = 0;
        std::vector<Cell> dead;
        int32_t alive = 0;
    };

    Group FindGroup() const;
    std::vector<Cell> AlikeFrom(Cell cell) const;
    bool TouchesLife(const std::vector<Cell>& cells) const;
    void Take(const OutputData& output, const std::vector<int32_t>& count);
    void Heal(int32_t power);
    void Wake(Cell cell);
    int32_t Roll(const OutputData& output);
    bool Hits(int32_t rate) { return int32_t(random() % 10000) < rate; }

    std::minstd_rand random;
    std::set<Cell> living;
    std::map<Cell, int32_t> need;      // how much healing light each dead cell still needs
    std::map<Cell, int32_t> asleep;    // the ids of the objects on dead land
    std::map<int32_t, int32_t> awake;  // how many objects of each id are on living land
};
