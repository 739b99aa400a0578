// Compares what objects are worth before and after a merge, in gold.
#include <cmath>
#include <numeric>

#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableDataMgr.h"
#include "tests/TestGame.h"

namespace {

constexpr int32_t goldForAGem = 100;

double Average(const std::vector<int32_t>& range)
{
    return range.empty() ? 0 : std::accumulate(range.begin(), range.end(), 0.0) / double(range.size());
}

double Worth(int32_t id);

double Worth(const OutputData& output)
{
    auto of = [](const ObjectInfo& info) {
        return info.itemType == 1 ? Worth(info.itemIndex)
                                  : Worth(TableDataMgr::GetSingleLootData(info.itemIndex)->outputItems);
    };
    double worth = 0, left = 1;  // the share of the rolls that no entry has hit yet
    for (const ObjectInfo& info : output.rateLootList) {
        const double hit = left * info.rate / 10000;
        worth += hit * of(info);
        left -= hit;
    }
    return worth + (output.defaultLoot ? left * of(*output.defaultLoot) : 0);
}

double WorthOfTaps(const TapEventData& row)
{
    constexpr int32_t gems = 3;
    const double goods = Average(row.mainOutputCount) * Worth(row.mainOutputList) +
                         Average(row.otherOutputCount) * Worth(row.otherOutputList) +
                         row.extraOutputRate / 10000.0 * Worth(row.extraOutputList);
    return Average(row.clickTimes) * (goods + Average(row.outputCount) * (row.itemType == gems ? goldForAGem : 1));
}

// Eggs are worth their price in the shop, and treasures and chests what they hold. Three of anything else are worth one
// of the next level, of which the shop sells the fourth for 90 gold.
double Worth(int32_t id)
{
    if (const LifePowerData* light = TableDataMgr::GetSingleLifePowerData(id)) return light->value / 4.0;
    for (const ShopData* goods : TableDataMgr::GetAllShopDatas()) {
        if (goods->index != id || goods->type != ShopData::Shop_Type_Egg) continue;
        return goods->price * (goods->currency == 1 ? 1 : goldForAGem);
    }
    const TapEventData* taps = TableDataMgr::GetSingleTapEventData(id);
    if (taps && taps->isDestroy) return WorthOfTaps(*taps);
    return 90 * std::pow(3, TableDataMgr::GetSingleMapObjectData(id)->level - 4);
}

double WorthOfMerge(const MergeEventData& rule)
{
    const double extra = rule.extraOutputRate / 10000.0 * rule.extraRate1 / 10000.0;
    const double usual = rule.mustHaveOutput ? 1 : 1 - extra;  // otherwise extra items replace the usual result
    return usual * Worth(rule.targetID) + extra * Average(rule.extraItemCount1) * Worth(rule.extraItems1);
}

// What an object gives again and again: until it is exhausted, or each time it produces something. At the festival,
// plants grow back within minutes, so a single harvest counts there.
double Yield(int32_t id)
{
    if (const HarvestEventData* row = TableDataMgr::GetSingleHarvestEventData(id)) {
        return (InFestival() ? 1 : row->count) * Worth(row->outputItems);
    }
    if (const SpawnEventData* row = TableDataMgr::GetSingleSpawnEventData(id)) {
        return Average(row->count) * Worth(row->outputItems);
    }
    const TapEventData* taps = TableDataMgr::GetSingleTapEventData(id);
    return taps && !taps->isDestroy ? WorthOfTaps(*taps) : 0;
}

}  // namespace

TEST(World, AMergeGivesMoreThanItTakes)
{
    TestGame game;
    for (GameState map : {GameState::MainSceneMode, GameState::EventTemplate}) {
        GlobalVariable::SetGameState(map);
        const char* where = map == GameState::MainSceneMode ? " on the island" : " at the festival";
        for (const MergeEventData* rule : TableDataMgr::GetAllMergeEventDatas()) {
            const TapEventData* taps = TableDataMgr::GetSingleTapEventData(rule->id);
            if (taps && taps->isDestroy) {
                EXPECT_GE(WorthOfMerge(*rule), 3 * Worth(rule->id))
                    << "three of " << rule->id << " hold more than what they become" << where;
            }
            if (const double before = Yield(rule->id)) {
                EXPECT_GT(Yield(rule->targetID), 1.1 * before)
                    << rule->targetID << " gives hardly more than a single " << rule->id << where;
            }
            const BuildingAttributesData* old = TableDataMgr::GetSingleBuildingAttributesData(rule->id);
            if (!old) continue;
            const BuildingAttributesData& next = *TableDataMgr::GetSingleBuildingAttributesData(rule->targetID);
            EXPECT_TRUE(!old->time || next.time < old->time) << "dragons sleep no shorter in " << next.id;
            EXPECT_GE(next.coinStorage + next.stoneStorage, 3 * (old->coinStorage + old->stoneStorage))
                << next.id << " has less room than three of " << old->id;
        }
    }
}
