#pragma once
#include <memory>

#include "game/tables/Table.h"

// All tables, by the class of their rows. The large festival's own map has variants of seven tables (FESTIVAL). To add
// a table, add its row class to one of the files ...Rows.h, a line here, and a file in assets/tables.
#define GAME_TABLES(ISLAND, FESTIVAL)  \
    ISLAND(ActivityBLevelUpData)       \
    ISLAND(AllianceScienceData)        \
    ISLAND(BannedRespons)              \
    ISLAND(BossAttributesData)         \
    ISLAND(BossLevelData)              \
    ISLAND(BuildingAttributesData)     \
    ISLAND(BuildShopData)              \
    ISLAND(BulletInfoData)             \
    ISLAND(ChainGroupData)             \
    ISLAND(ChainRewardData)            \
    ISLAND(ChainTypeData)              \
    ISLAND(ClientValueData)            \
    ISLAND(ConstValue)                 \
    ISLAND(CountryData)                \
    ISLAND(DailyChestsData)            \
    ISLAND(DailyTransactionData)       \
    ISLAND(DeadLandData)               \
    ISLAND(DestructEventData)          \
    ISLAND(EggsEventData)              \
    ISLAND(EmojiData)                  \
    ISLAND(EnemyData)                  \
    ISLAND(EventLevelData)             \
    FESTIVAL(DestructEventData)        \
    FESTIVAL(HarvestEventData)         \
    FESTIVAL(LootData)                 \
    FESTIVAL(MapObjectData)            \
    FESTIVAL(MergeEventData)           \
    FESTIVAL(SpawnEventData)           \
    FESTIVAL(TapEventData)             \
    ISLAND(ExchangeActivityRewardData) \
    ISLAND(ExchangeActivityTaskData)   \
    ISLAND(FloatingAdRewardData)       \
    ISLAND(FogData)                    \
    ISLAND(HarvestEventData)           \
    ISLAND(HeadBoxData)                \
    ISLAND(HeadIconData)               \
    ISLAND(LanguageData)               \
    ISLAND(LeagueBossRankData)         \
    ISLAND(LeagueLevelData)            \
    ISLAND(LeagueRankData)             \
    ISLAND(LeagueShopData)             \
    ISLAND(LegalHoliday)               \
    ISLAND(LevelData)                  \
    ISLAND(LifePowerData)              \
    ISLAND(LootData)                   \
    ISLAND(LotteryData)                \
    ISLAND(LotteryPriceData)           \
    ISLAND(MapObjectData)              \
    ISLAND(MapUnlockData)              \
    ISLAND(MergeEggActivityTaskData)   \
    ISLAND(MergeEventData)             \
    ISLAND(MonsterAttributesData)      \
    ISLAND(MonsterEvolveData)          \
    ISLAND(MonsterPortalData)          \
    ISLAND(NonObjectData)              \
    ISLAND(PassportActivationData)     \
    ISLAND(PassportData)               \
    ISLAND(PassportLevelData)          \
    ISLAND(PlunderRewardData)          \
    ISLAND(ProductIdData)              \
    ISLAND(PurchaseData)               \
    ISLAND(PushAdRewardData)           \
    ISLAND(RandomNameData)             \
    ISLAND(RandomShopData)             \
    ISLAND(RankData)                   \
    ISLAND(RankRewardData)             \
    ISLAND(RoleExpData)                \
    ISLAND(ShieldData)                 \
    ISLAND(ShopData)                   \
    ISLAND(SpawnEventData)             \
    ISLAND(TapEventData)               \
    ISLAND(TaskData)                   \
    ISLAND(TerrainData)                \
    ISLAND(TimedChestData)             \
    ISLAND(TimedShopData)              \
    ISLAND(TipsData)                   \
    ISLAND(TutorialTableData)          \
    ISLAND(VariableData)               \
    ISLAND(VegetationData)             \
    ISLAND(VIPData)                    \
    ISLAND(WordBlockList)

#define DECLARE(Row) struct Row;
GAME_TABLES(DECLARE, DECLARE)
#undef DECLARE

enum class TableDataName {
#define ISLAND(Row) Row##Table,
#define FESTIVAL(Row) EventTemplate##Row##Table,
    GAME_TABLES(ISLAND, FESTIVAL)
#undef ISLAND
#undef FESTIVAL
};

// The tables in which the game's designers decide what things cost, yield and turn into. Each table is read from
// assets/tables/<TableDataName>.json at its first use.
class TableDataMgr {
public:
    // For every row class, as for ShopData (in game/tables/ShopRows.h):
    //     const std::vector<const ShopData*>& GetAllShopDatas();
    //     const ShopData* GetSingleShopData(int32_t id);    null when there is none
#define ISLAND(Row)                                                                     \
    static const std::vector<const Row*>& GetAll##Row##s() { return Get<Row>().All(); } \
    static const Row* GetSingle##Row(int32_t id) { return Get<Row>().Find(id); }
#define FESTIVAL(Row)
    GAME_TABLES(ISLAND, FESTIVAL)
#undef ISLAND

    static void LoadAllData();
    static void UnloadAllData();  // each table is read again at its next use, if its file has changed

    // The whole table of a row class. Set replaces it in the running game.
    template <class Row>
    static const Table<Row>& Get()
    {
        static const Table<Row> none;
        const AnyTable* table = Read(NameOf(static_cast<const Row*>(nullptr)));
        return table ? static_cast<const Table<Row>&>(*table) : none;
    }
    template <class Row>
    static void Set(std::shared_ptr<const Table<Row>> table)
    {
        Write(NameOf(static_cast<const Row*>(nullptr)), std::move(table));
    }

private:
#define ISLAND(Row) \
    static constexpr TableDataName NameOf(const Row*) { return TableDataName::Row##Table; }
    GAME_TABLES(ISLAND, FESTIVAL)
#undef ISLAND
#undef FESTIVAL

    static const AnyTable* Read(TableDataName name);
    static void Write(TableDataName name, std::shared_ptr<const AnyTable> table);
};
