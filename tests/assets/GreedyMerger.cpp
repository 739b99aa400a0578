#include "tests/assets/GreedyMerger.h"

#include <algorithm>

#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"

namespace {

constexpr int32_t orbType = 701;

std::array<std::pair<int32_t, int32_t>, 4> Around(std::pair<int32_t, int32_t> cell)
{
    auto [x, y] = cell;
    return {{{x - 1, y}, {x, y - 1}, {x + 1, y}, {x, y + 1}}};
}

}  // namespace

GreedyMerger::GreedyMerger(const MapDataCache& map, uint32_t seed) : random(seed)
{
    for (const MapGridGameData& cell : map.playerDataList) {
        Cell place{cell.x, cell.y};
        if (!cell.hasTerrain || cell.sealLockId) continue;
        if (cell.entityId) asleep[place] = cell.entityId;
        if (cell.purificationLevel) {
            need[place] = TableDataMgr::GetSingleDeadLandData(cell.purificationLevel)->pureNeed1;
        } else {
            Wake(place);
        }
    }
}

void GreedyMerger::Wake(Cell cell)
{
    need.erase(cell);
    living.insert(cell);
    if (auto thing = asleep.extract(cell)) awake[thing.mapped()]++;
}

bool GreedyMerger::TouchesLife(const std::vector<Cell>& cells) const
{
    return std::any_of(cells.begin(), cells.end(), [&](Cell cell) {
        auto around = Around(cell);
        return std::any_of(around.begin(), around.end(), [&](Cell next) { return living.contains(next); });
    });
}

std::vector<GreedyMerger::Cell> GreedyMerger::AlikeFrom(Cell cell) const
{
    std::vector<Cell> cells{cell};
    for (size_t i = 0; i < cells.size(); i++) {
        for (Cell next : Around(cells[i])) {
            auto thing = asleep.find(next);
            bool isAlike = thing != asleep.end() && thing->second == asleep.at(cell);
            if (isAlike && std::find(cells.begin(), cells.end(), next) == cells.end()) cells.push_back(next);
        }
    }
    return cells;
}

GreedyMerger::Group GreedyMerger::FindGroup() const
{
    Group best;
    int32_t lowest = INT32_MAX;
    auto consider = [&](Group group) {
        int32_t level = TableDataMgr::GetSingleMapObjectData(group.id)->level;
        if (level >= lowest) return;
        lowest = level;
        best = std::move(group);
    };
    // Merges with objects on dead land come first, because they heal the land below.
    for (const auto& [cell, id] : asleep) {
        auto partners = awake.find(id);
        if (partners == awake.end() || !partners->second || !TableDataMgr::GetSingleMergeEventData(id)) continue;
        std::vector<Cell> cells = AlikeFrom(cell);
        int32_t alive = std::max(1, 3 - int32_t(cells.size()));
        if (alive <= partners->second && TouchesLife(cells)) consider({id, std::move(cells), alive});
    }
    if (best.id) return best;
    for (auto [id, count] : awake) {
        if (count >= 3 && TableDataMgr::GetSingleMergeEventData(id)) consider({id, {}, 3});
    }
    return best;
}

bool GreedyMerger::Merge()
{
    Group group = FindGroup();
    if (!group.id) return false;
    const MergeEventData& rule = *TableDataMgr::GetSingleMergeEventData(group.id);
    awake[group.id] -= group.alive;
    for (Cell cell : group.dead) {
        asleep.erase(cell);
        Wake(cell);
    }

    int32_t count = int32_t(group.dead.size()) + group.alive;
    int32_t next = count % 5 / 3 + count / 5 * 2;
    awake[group.id] += count < 5 ? count % 3 : (count - 3) % 5 / 4;
    exp += rule.exp * next;
    for (int32_t i = 0; i < next; i++) {
        awake[rule.targetID]++;
        if (!Hits(rule.extraOutputRate)) continue;
        if (Hits(rule.extraRate1)) {
            Take(rule.extraItems1, rule.extraItemCount1);
        } else if (Hits(rule.extraRate2)) {
            Take(rule.extraItems2, rule.extraItemCount2);
        }
    }
    return true;
}

void GreedyMerger::Take(const OutputData& output, const std::vector<int32_t>& count)
{
    for (int32_t i = 0; i < (count.empty() ? 1 : count.front()); i++) {
        int32_t id = Roll(output);
        const MapObjectData* thing = TableDataMgr::GetSingleMapObjectData(id);
        if (!thing) continue;
        if (thing->objectType == orbType) {
            Heal(TableDataMgr::GetSingleLifePowerData(id)->value);
        } else {
            awake[id]++;
        }
    }
}

// Spends healing light on dead cells beside living ones. Those that need least light come first.
void GreedyMerger::Heal(int32_t power)
{
    while (power > 0) {
        auto target = need.end();
        for (auto at = need.begin(); at != need.end(); ++at) {
            if (TouchesLife({at->first}) && (target == need.end() || at->second < target->second)) target = at;
        }
        if (target == need.end()) return;
        int32_t used = std::min(power, target->second);
        power -= used;
        target->second -= used;
        if (!target->second) Wake(Cell(target->first));
    }
}

int32_t GreedyMerger::Roll(const OutputData& output)
{
    auto result = [&](const ObjectInfo& info) {
        return info.itemType == 1 ? info.itemIndex : Roll(TableDataMgr::GetSingleLootData(info.itemIndex)->outputItems);
    };
    for (const ObjectInfo& info : output.rateLootList) {
        if (Hits(info.rate)) return result(info);
    }
    return output.defaultLoot ? result(*output.defaultLoot) : 0;
}
