// Compares what objects are worth before and after a merge, in gold.
#include <cmath>
#include <map>
#include <numeric>

#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/tables/ChapterRows.h"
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

// Eggs are worth their price in the shop, treasures and chests what they hold, and dragons what a merge of five takes
// for each of them. Three of anything else are worth one of the next level, of which the shop sells the fourth for 90
// gold.
double Worth(int32_t id)
{
    if (const LifePowerData* light = TableDataMgr::GetSingleLifePowerData(id)) return light->value / 4.0;
    for (const ShopData* goods : TableDataMgr::GetAllShopDatas()) {
        if (goods->index != id || goods->type != ShopData::Shop_Type_Egg) continue;
        return goods->price * (goods->currency == 1 ? 1 : goldForAGem);
    }
    const TapEventData* taps = TableDataMgr::GetSingleTapEventData(id);
    if (taps && taps->isDestroy) return WorthOfTaps(*taps);
    if (TableDataMgr::GetSingleMapObjectData(id)->detachGrid) return 2.5 * Worth(id - 1);
    return 90 * std::pow(3, TableDataMgr::GetSingleMapObjectData(id)->level - 4);
}

double WorthOfMerge(const MergeEventData& rule)
{
    const double extra = rule.extraOutputRate / 10000.0 * rule.extraRate1 / 10000.0;
    const double usual = rule.mustHaveOutput ? 1 : 1 - extra;  // otherwise extra items replace the usual result
    return usual * Worth(rule.targetID) + extra * Average(rule.extraItemCount1) * Worth(rule.extraItems1);
}

// What an object gives again and again: until it is exhausted, each time it produces something, or in each second in
// which its taps come back. At the festival, plants grow back within minutes, so a single harvest counts there.
double Yield(int32_t id)
{
    if (const HarvestEventData* row = TableDataMgr::GetSingleHarvestEventData(id)) {
        return (InFestival() ? 1 : row->count) * Worth(row->outputItems);
    }
    if (const SpawnEventData* row = TableDataMgr::GetSingleSpawnEventData(id)) {
        return Average(row->count) * Worth(row->outputItems);
    }
    const TapEventData* taps = TableDataMgr::GetSingleTapEventData(id);
    return taps && !taps->isDestroy ? WorthOfTaps(*taps) / std::max(taps->cooldown, 1) : 0;
}

int32_t RarityOf(const ObjectInfo& one) { return TableDataMgr::GetSingleMapObjectData(one.itemIndex)->rarity; }

}  // namespace

TEST(World, AMergeGivesMoreThanItTakes)
{
    TestGame game;
    for (GameState map : {GameState::MainSceneMode, GameState::EventTemplate}) {
        GlobalVariable::SetGameState(map);
        const char* where = map == GameState::MainSceneMode ? " on the island" : " at the festival";
        const double rise = map == GameState::MainSceneMode ? 1.3 : 1.1;
        for (const MergeEventData* rule : TableDataMgr::GetAllMergeEventDatas()) {
            const TapEventData* taps = TableDataMgr::GetSingleTapEventData(rule->id);
            if (taps && taps->isDestroy) {
                EXPECT_GE(WorthOfMerge(*rule), 3 * Worth(rule->id))
                    << "three of " << rule->id << " hold more than what they become" << where;
            }
            if (const double before = Yield(rule->id)) {
                EXPECT_GT(Yield(rule->targetID), rise * before)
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

// The window with the chances says how often the first to fourth card that the player buys is of rarity 1 to 4.
TEST(World, CardsAndChestsAfterAnAdventureAreWorthTheirPrice)
{
    constexpr std::array<std::array<double, 4>, 4> chances = {
        {{60, 25, 10, 5}, {10, 60, 20, 10}, {0, 20, 60, 20}, {0, 0, 50, 50}}};
    TestGame game;
    for (const LevelData* level : TableDataMgr::GetAllLevelDatas()) {
        if (level->id == 0) continue;  // the island
        const std::array cards = {&level->payReward1, &level->payReward2, &level->payReward3, &level->payReward4};
        for (size_t card = 0; card < 4; card++) {
            SCOPED_TRACE(engine::Format("card {0} after adventure {1}", card + 1, level->id));
            EXPECT_GT(Worth(*cards[card]), 0.8 * 10 * double(card + 1) * goldForAGem);
            std::array<double, 4> found{};
            double left = 100;
            auto add = [&](const ObjectInfo& row, double share) {
                const OutputData& goods = TableDataMgr::GetSingleLootData(row.itemIndex)->outputItems;
                const int32_t rarity = RarityOf(*goods.defaultLoot);
                for (const ObjectInfo& one : goods.rateLootList) EXPECT_EQ(RarityOf(one), rarity) << row.itemIndex;
                found[size_t(rarity) - 1] += share;
                left -= share;
            };
            for (const ObjectInfo& row : cards[card]->rateLootList) add(row, left * row.rate / 10000);
            add(*cards[card]->defaultLoot, left);
            for (size_t rarity = 0; rarity < 4; rarity++) EXPECT_NEAR(found[rarity], chances[card][rarity], 0.1);
        }
    }
    for (const TimedChestData* chest : TableDataMgr::GetAllTimedChestDatas()) {
        EXPECT_GT(Worth(chest->outputIndex), 0.9 * chest->skipNeedDiamond * goldForAGem) << "chest " << chest->id;
    }
}

// The fourth place holds the gift for players who buy up the first three.
TEST(World, TheGiftOfTheDayIsWorthBuyingUpTheOtherGoods)
{
    TestGame game;
    constexpr int32_t giftPlace = 4;
    for (int32_t stars : {0, 7, 8, 10, 20, 100}) {
        std::map<int32_t, double> lowestPrice;  // of all that one place has, in gold
        std::vector<ObjectInfo> gifts;
        for (const TimedShopData* row : TableDataMgr::GetAllTimedShopDatas()) {
            if (stars < row->startStars || (row->endStars && stars > row->endStars)) continue;
            if (row->pos == giftPlace) {
                gifts = row->items.rateLootList;
                gifts.push_back(*row->items.defaultLoot);
                continue;
            }
            double price = 0;
            for (int32_t i = 0; i < row->buyCount[0]; i++) price += row->PriceAfter(i);
            if (row->currency == 3) price *= goldForAGem;
            auto [place, isFirst] = lowestPrice.try_emplace(row->pos, price);
            if (!isFirst) place->second = std::min(place->second, price);
        }
        double paid = 0;
        for (auto [place, price] : lowestPrice) paid += price;
        ASSERT_FALSE(gifts.empty()) << "no gift with " << stars << " stars";
        for (const ObjectInfo& gift : gifts) {
            const double worth = Worth(gift.itemIndex);
            EXPECT_GT(worth, 0.5 * paid) << gift.itemIndex << " disappoints with " << stars << " stars";
            EXPECT_LT(worth, 3 * paid) << gift.itemIndex << " is too cheap with " << stars << " stars";
        }
    }
}
