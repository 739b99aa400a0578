#include "game/tables/TableDataMgr.h"

#include "game/tables/CommonRows.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableFile.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

namespace {

template <class Row>
const Table<Row>& Parse(TableDataName name, std::string_view json)
{
    return static_cast<const Table<Row>&>(*TableFile::Parse(name, json));
}

}  // namespace

TEST(TableDataMgr, LogsTheErrorsOfARowAndReadsTheOthers)
{
    TestGame game;
    const auto& table = Parse<ShopData>(TableDataName::ShopDataTable, R"([
        {"id": 5, "price": 10},
        {"id": 7, "colour": 3, "price": "much", "currency": 2},
        {"id": 5, "price": 30}])");
    EXPECT_TRUE(TestLog::Contains("ShopDataTable.json, id 7: [1].colour: unknown"));
    EXPECT_TRUE(TestLog::Contains("ShopDataTable.json, id 7: [1].price: a text where a whole number belongs"));
    EXPECT_TRUE(TestLog::Contains("id重复检查数据表5 (ShopDataTable.json)"));
    EXPECT_EQ(table.All().size(), 3);
    EXPECT_EQ(table.Find(5)->price, 10);
    EXPECT_EQ(table.Find(7)->currency, 2);
    EXPECT_EQ(table.Find(6), nullptr);
    EXPECT_EQ(TableFile::Parse(TableDataName::ShopDataTable, "[{"), nullptr);
}

TEST(TableDataMgr, ReadsLootInItsShortForm)
{
    TestGame game;
    const auto& table = Parse<LootData>(
        TableDataName::LootDataTable,
        R"([{"id": 1, "outputItems": {"rateLootList": [[1, 2001, 3000], [2, 12, 500]], "defaultLoot": [1, 2002]}}])");
    const OutputData& loot = table.Find(1)->outputItems;
    ASSERT_EQ(loot.rateLootList.size(), 2);
    EXPECT_EQ(loot.rateLootList[1].itemIndex, 12);
    EXPECT_EQ(loot.rateLootList[1].rate, 500);
    EXPECT_EQ(loot.defaultLoot->itemIndex, 2002);
}

TEST(TableDataMgr, ReloadKeepsWhatHasNotChanged)
{
    TestGame game;
    const ConstValue* before = TableDataMgr::GetSingleConstValue(101);
    TableDataMgr::UnloadAllData();
    TableDataMgr::LoadAllData();
    EXPECT_EQ(TableDataMgr::GetSingleConstValue(101), before);

    // When a table has changed, pointers to its old rows stay valid.
    const ShopData* old = Parse<ShopData>(TableDataName::ShopDataTable, R"([{"id": 1, "price": 10}])").Find(1);
    const ShopData* now = Parse<ShopData>(TableDataName::ShopDataTable, R"([{"id": 1, "price": 12}])").Find(1);
    EXPECT_EQ(old->price, 10);
    EXPECT_EQ(now->price, 12);
}

TEST(TableDataMgr, ATestChangesItsOwnRowsOnly)
{
    const int32_t limit = TestGame().Row<ConstValue>(101).value;
    {
        TestGame game;
        game.Row<ConstValue>(101).value = limit + 5;
        game.Row<ConstValue>(9999).value = 3;
        EXPECT_EQ(TableDataMgr::GetSingleConstValue(101)->value, limit + 5);
        EXPECT_EQ(TableDataMgr::GetAllConstValues().back()->value, 3);
    }
    TestGame game;
    EXPECT_EQ(TableDataMgr::GetSingleConstValue(101)->value, limit);
    EXPECT_EQ(TableDataMgr::GetSingleConstValue(9999), nullptr);
}
