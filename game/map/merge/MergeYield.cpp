#include "game/map/merge/MergeYield.h"

#include <network.pb.h>

#include "engine/core/Random.h"
#include "game/core/GlobalVariable.h"
#include "game/core/RandomMgr.h"
#include "game/map/merge/MergeMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/TableDataMgr.h"

using namespace GameProto;

namespace {

constexpr int32_t chapterBonusRate = 30;  // per cent

// Rates are given in parts of 10000.
bool Hits(int32_t rate) { return rate > 0 && rate >= engine::Random::Shared().Int(0, 10000); }

struct Tier {
    int32_t rate;
    const std::vector<int32_t>& counts;
    const OutputData& items;
    Random_action action;
};

// The first tier that hits gives its items; the others are not tried.
std::vector<MergeData> ExtraItems(const MergeEventData& rule)
{
    std::vector<MergeData> results;
    if (rule.extraOutputRate < engine::Random::Shared().Int(0, 10000)) return results;
    const Tier tiers[] = {{rule.extraRate1, rule.extraItemCount1, rule.extraItems1, RANDOM_ACTION_MERGE_OTHER_ITEM1},
                          {rule.extraRate2, rule.extraItemCount2, rule.extraItems2, RANDOM_ACTION_MERGE_OTHER_ITEM2},
                          {rule.extraRate3, rule.extraItemCount3, rule.extraItems3, RANDOM_ACTION_MERGE_OTHER_ITEM3},
                          {rule.extraRate4, rule.extraItemCount4, rule.extraItems4, RANDOM_ACTION_MERGE_OTHER_ITEM4}};
    auto tier = std::find_if(std::begin(tiers), std::end(tiers), [](const Tier& one) { return Hits(one.rate); });
    if (tier == std::end(tiers) || tier->counts.size() < 2) return results;
    int32_t count = engine::Random::Shared().Int(tier->counts[0], tier->counts[1]);
    for (int32_t i = 0; i < count; i++) {
        const MapObjectData* item = tier->items.GetOutputResult();
        if (item) results.emplace_back(item->id, tier->action);
    }
    if (count > 0 && rule.mustHaveOutput) results.emplace_back(rule.targetID, RANDOM_ACTION_MERGE_OTHER);
    return results;
}

}  // namespace

MergeData::MergeData(int32_t id, Random_action actionType, int32_t needDiamondCount)
    : originData(TableDataMgr::GetSingleMapObjectData(id)), actionType(actionType), needDiamondCount(needDiamondCount)
{
}

// Each five members give two objects, and three of the others give one more.
MergeCounts::MergeCounts(int members)
{
    const int others = members % 5;
    nextLevel = members / 5 * 2 + others / 3;
    leftovers = others % 3;
    if (members > 5 && leftovers > 0) leftovers--;  // a large merge uses up one of them, too
}

std::vector<MergeData> GetMergeData(const MergeEventData& rule)
{
    std::vector<MergeData> results = ExtraItems(rule);
    if (results.empty()) results.emplace_back(rule.targetID, RANDOM_ACTION_MERGE_NORMAL);

    if (InChapter() && engine::Random::Shared().Int(0, 100) < chapterBonusRate) {
        const MapObjectData* bonus = rule.props.GetOutputResult();
        if (bonus) results.emplace_back(bonus->id, RANDOM_ACTION_MERGE_NORMAL);
    }
    if ((OnIsland() || InFestival()) && !MergeMgr::GenerateSpecialDisabled()) {
        // Rules without special balls draw too, so that every call uses up one random number here.
        int32_t draw = int32_t(RandomMgr::Random().Next(RandomMgr::MAX_VALUE));
        if (rule.specialTriggerRate >= 1 && rule.specialTriggerRate >= draw) {
            results.emplace_back(rule.targetID, RANDOM_ACTION_MERGE_SPECIAL, rule.specialNeedDiamond);
            if (Hits(rule.extraSpecialTriggerRate)) {
                results.emplace_back(rule.targetID, RANDOM_ACTION_MERGE_EXTRA_SPECIAL, rule.specialNeedDiamond);
            }
        }
    }
    std::erase_if(results, [](const MergeData& one) { return !one.originData; });
    return results;
}
