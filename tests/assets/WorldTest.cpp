// These tests read the tables, texts and maps under assets/ and name every entry that does not fit the others.
#include <filesystem>
#include <regex>
#include <set>

#include "engine/assets/Asset.h"
#include "engine/assets/Resources.h"
#include "engine/assets/Sprite.h"
#include "engine/audio/SoundClip.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/motion/SkeletonData.h"
#include "game/core/GlobalVariable.h"
#include "game/core/ResMgr.h"
#include "game/features/profile/UserInforModel.h"
#include "game/features/tasks/TaskGameData.h"
#include "game/features/tutorial/TutorialModel.h"
#include "game/features/tutorial/TutorialUIModel.h"
#include "game/map/entities/MapObjectIds.h"
#include "game/map/loot/TrophyBallMgr.h"
#include "game/map/records/MapDataCache.h"
#include "game/tables/AllianceRows.h"
#include "game/tables/ChapterRows.h"
#include "game/tables/CommonRows.h"
#include "game/tables/FestivalRows.h"
#include "game/tables/HandbookRows.h"
#include "game/tables/L10NMgr.h"
#include "game/tables/MapObjectRows.h"
#include "game/tables/MapRows.h"
#include "game/tables/PlayerRows.h"
#include "game/tables/RaidRows.h"
#include "game/tables/ShopRows.h"
#include "game/tables/TableFile.h"
#include "game/tables/TaskRows.h"
#include "game/tables/TextDataSet.h"
#include "tests/assets/GreedyMerger.h"
#include "tests/TestGame.h"
#include "tests/TestLog.h"

using engine::Format;
using engine::JsonShape;

namespace {

// Called with every value of a row: its name, its type and its address.
using Visit = std::function<void(const std::string& name, const JsonShape& shape, const void* at)>;

void Walk(const std::string& name, const JsonShape& shape, const void* at, const Visit& visit)
{
    visit(name, shape, at);
    if (shape.kind == JsonShape::Kind::Record) {
        for (const engine::JsonMember& member : shape.members()) {
            Walk(member.name, *member.shape, static_cast<const char*>(at) + member.offset, visit);
        }
    } else if (shape.each) {
        shape.each(at, [&](std::string_view, const void* element) { Walk(name, *shape.element, element, visit); });
    }
}

// Calls `visit` for every row of every table. `where` names the row, such as "ShopData 7". For the tables of the
// festival's map, the game is on that map.
void EachRow(const std::function<void(const std::string& where, const JsonShape& shape, const void* row)>& visit)
{
    auto each = [&](const char* table, const auto& rows) {
        using Row = std::remove_cvref_t<decltype(*rows[0])>;
        for (size_t i = 0; i < rows.size(); i++) {
            int64_t id = int64_t(i);
            if constexpr (requires { rows[i]->id; }) id = rows[i]->id;
            visit(Format("{0} {1}", table, id), engine::jsonShape<Row>, rows[i]);
        }
    };
#define ISLAND(Row) each(#Row, TableDataMgr::GetAll##Row##s());
#define FESTIVAL(Row)
    GAME_TABLES(ISLAND, FESTIVAL)
#undef ISLAND
#undef FESTIVAL
    const GameState before = GlobalVariable::GameState();
    GlobalVariable::SetGameState(GameState::EventTemplate);
#define ISLAND(Row)
#define FESTIVAL(Row) each("EventTemplate" #Row, TableDataMgr::GetAll##Row##s());
    GAME_TABLES(ISLAND, FESTIVAL)
#undef ISLAND
#undef FESTIVAL
    GlobalVariable::SetGameState(before);
}

bool IsThere(const ObjectInfo& info)
{
    if (info.itemType == 1) return TableDataMgr::GetSingleMapObjectData(info.itemIndex);
    return info.itemType == 2 && TableDataMgr::GetSingleLootData(info.itemIndex);
}

std::vector<ObjectInfo> AllOf(const OutputData& output)
{
    std::vector<ObjectInfo> all = output.rateLootList;
    if (output.defaultLoot) all.push_back(*output.defaultLoot);
    return all;
}

template <class Row>
bool Has(int32_t id)
{
    return TableDataMgr::Get<Row>().Find(id) != nullptr;
}

// Whether the player can be given this: a map object or a currency.
bool IsGoods(int32_t id) { return Has<MapObjectData>(id) || Has<VariableData>(id); }

MapDataCache Island() { return engine::FromJson<MapDataCache>(ResMgr::Load<engine::TextAsset>("Map_BaseCamp")->text); }

std::set<std::string> Placeholders(const std::string& text)
{
    std::set<std::string> placeholders;
    for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1)) {
        placeholders.insert(text.substr(at, text.find_first_of(":}", at) - at));
    }
    return placeholders;
}

}  // namespace

TEST(World, AllTablesExistAndAreValid)
{
    TestGame game;
    for (int name = 0; name <= int(TableDataName::WordBlockListTable); name++) {
        std::string file = TableFile::Name(TableDataName(name));
        auto text = engine::Resources::Load<engine::TextAsset>("tables/" + file);
        ASSERT_TRUE(text) << file;
        // With the space, the table is read again even if an earlier test has read it and logged its errors.
        auto table = TableFile::Parse(TableDataName(name), text->text + " ");
        ASSERT_TRUE(table) << file;
        EXPECT_FALSE(table->IsEmpty()) << file;
    }
    for (const auto& line : TestLog::Lines()) EXPECT_LT(line.level, engine::LogLevel::Error) << line.text;
}

TEST(World, LootLeadsToObjectsAndNeverInCircles)
{
    TestGame game;
    EachRow([](const std::string& where, const JsonShape& shape, const void* row) {
        Walk("", shape, row, [&](const std::string& name, const JsonShape& shape, const void* at) {
            if (&shape != &engine::jsonShape<OutputData>) return;
            const OutputData& output = *static_cast<const OutputData*>(at);
            for (const ObjectInfo& info : output.rateLootList) {
                EXPECT_GT(info.rate, 0) << where << "." << name << ": " << info.itemIndex << " has no rate";
            }
            for (const ObjectInfo& info : AllOf(output)) {
                EXPECT_TRUE(IsThere(info)) << where << "." << name << ": there is no " << info.itemIndex;
                EXPECT_TRUE(info.rate >= 0 && info.rate <= 10000) << where << "." << name << ": rate " << info.rate;
            }
        });
        Walk("", shape, row, [&](const std::string& name, const JsonShape& shape, const void* at) {
            if (shape.kind != JsonShape::Kind::Whole || shape.bytes != 4 || !name.ends_with("Rate")) return;
            EXPECT_LE(*static_cast<const int32_t*>(at), 10000) << where << "." << name;
        });
    });

    for (const LootData* first : TableDataMgr::GetAllLootDatas()) {
        std::vector<int32_t> open{first->id};
        std::set<int32_t> seen;
        while (!open.empty()) {
            int32_t id = open.back();
            open.pop_back();
            if (!seen.insert(id).second) continue;
            for (const ObjectInfo& info : AllOf(TableDataMgr::GetSingleLootData(id)->outputItems)) {
                if (info.itemType != 2) continue;
                ASSERT_NE(info.itemIndex, first->id) << "the loot " << id << " leads back to " << first->id;
                open.push_back(info.itemIndex);
            }
        }
    }
}

TEST(World, RangesHaveTwoNumbersInTheirOrder)
{
    TestGame game;
    const std::regex ranges("(.*Count|count)[1-4]?|.*[iI]nterval|clickTimes|liveTime|num");
    EachRow([&](const std::string& where, const JsonShape& shape, const void* row) {
        Walk("", shape, row, [&](const std::string& name, const JsonShape& shape, const void* at) {
            if (&shape != &engine::jsonShape<std::vector<int32_t>> || !std::regex_match(name, ranges)) return;
            const auto& range = *static_cast<const std::vector<int32_t>*>(at);
            EXPECT_TRUE(range.empty() || (range.size() == 2 && range[0] <= range[1]))
                << where << "." << name << " is no range: " << engine::ToJson(range);
        });
    });
}

TEST(World, WhatIsSoldGivenAndAskedForExists)
{
    TestGame game;
    struct Column {
        const char* name;
        bool (*isThere)(int32_t id);
        size_t step = 1;  // 2 if every other number is an amount
        bool isUsed = false;
    };
    Column columns[] = {
        {"BossAttributesData.bossId", Has<MapObjectData>},
        {"BossLevelData.bossId", Has<BossAttributesData>},
        {"BossLevelData.output3", IsGoods, 2},
        {"BossLevelData.output4", IsGoods, 2},
        {"BuildShopData.buildTerrainID", Has<MapObjectData>},
        {"BuildShopData.buildingID", Has<MapObjectData>},
        {"BuildShopData.currency", Has<VariableData>},
        {"ChainRewardData.condition", Has<MapObjectData>},
        {"ChainRewardData.nextId", Has<ChainRewardData>},
        {"ChainRewardData.reward", IsGoods, 2},
        {"EventLevelData.nextLevel", Has<EventLevelData>},
        {"EventLevelData.productList", Has<ShopData>},
        {"EventLevelData.taskList", Has<TaskData>},
        {"ExchangeActivityTaskData.needItem", Has<MapObjectData>, 2},
        {"LeagueBossRankData.reward1", IsGoods, 2},
        {"LeagueRankData.reward1", IsGoods, 2},
        {"LeagueShopData.currency", Has<VariableData>},
        {"LeagueShopData.index", IsGoods},
        {"LeagueShopData.needItemID", Has<MapObjectData>},
        {"LevelData.chestList", Has<TimedChestData>},
        {"LevelData.finishCondition", Has<MapObjectData>},
        {"LevelData.productList", Has<ShopData>},
        {"LevelData.rewardShow", Has<MapObjectData>},
        {"LevelData.stageReward", Has<MapObjectData>},
        {"LevelData.taskList", Has<TaskData>},
        {"MapObjectData.isLevelComplete", Has<MapObjectData>},
        {"MergeEggActivityTaskData.target", Has<MapObjectData>},
        {"MonsterAttributesData.bulletId", Has<BulletInfoData>},
        {"MonsterEvolveData.evolveMaterial", Has<VariableData>, 2},
        {"MonsterEvolveData.material", Has<MapObjectData>, 2},
        {"MonsterEvolveData.target", Has<MapObjectData>},
        {"PurchaseData.productId", Has<ProductIdData>},
        {"PurchaseData.reward", IsGoods, 2},
        {"RandomShopData.currency", Has<VariableData>},
        {"RandomShopData.index", IsGoods},
        {"RandomShopData.needItemID", Has<MapObjectData>},
        {"RankData.rankChest", Has<MapObjectData>},
        {"RankRewardData.reward1", IsGoods, 2},
        {"RankRewardData.reward2", IsGoods, 2},
        {"RankRewardData.reward3", IsGoods, 2},
        {"RoleExpData.rewardList", IsGoods, 2},
        {"ShopData.currency", Has<VariableData>},
        {"ShopData.index", Has<MapObjectData>},
        {"ShopData.unlockNeedItemID", Has<MapObjectData>},
        {"TimedChestData.outputIndex", Has<MapObjectData>},
        {"TimedShopData.currency", Has<VariableData>},
        {"TimedShopData.needItemIndex", Has<MapObjectData>},
        {"VIPData.eggsReward", IsGoods, 2},
        {"VIPData.reward", IsGoods, 2},
    };
    EachRow([&](const std::string& where, const JsonShape& shape, const void* row) {
        for (const engine::JsonMember& member : shape.members()) {
            auto column =
                std::ranges::find(columns, where.substr(0, where.find(' ')) + "." + member.name, &Column::name);
            if (column == std::end(columns)) continue;
            column->isUsed = true;
            std::vector<int32_t> ids;
            Walk("", *member.shape, static_cast<const char*>(row) + member.offset,
                 [&](const std::string&, const JsonShape& shape, const void* at) {
                     if (shape.kind == JsonShape::Kind::Whole) ids.push_back(*static_cast<const int32_t*>(at));
                     if (shape.kind == JsonShape::Kind::Text)
                         ids.push_back(engine::text::ToInt(*static_cast<const std::string*>(at)).value_or(-1));
                 });
            EXPECT_EQ(ids.size() % column->step, 0u) << where << "." << member.name << ": an amount is missing";
            for (size_t i = 0; i < ids.size(); i += column->step) {
                EXPECT_TRUE(!ids[i] || column->isThere(ids[i]))
                    << where << "." << member.name << ": there is no " << ids[i];
            }
        }
    });
    for (const Column& column : columns) EXPECT_TRUE(column.isUsed) << "there is no column " << column.name;
}

TEST(World, RewardsOfFestivalsExist)
{
    TestGame game;
    auto expect = [](int32_t id, const std::string& where) {
        bool isThere = TableDataMgr::GetSingleMapObjectData(id) || TableDataMgr::GetSingleVariableData(id);
        EXPECT_TRUE(isThere) << where << ": there is no " << id;
    };
    for (const PassportData* row : TableDataMgr::GetAllPassportDatas()) {
        for (const auto* rewards : {&row->ordinaryReward, &row->superReward}) {
            EXPECT_EQ(rewards->size() % 2, 0u) << "PassportData " << row->id << ": an amount is missing";
            for (size_t i = 0; i < rewards->size(); i += 2) expect((*rewards)[i], Format("PassportData {0}", row->id));
        }
    }
    for (const LotteryData* row : TableDataMgr::GetAllLotteryDatas()) {
        for (const auto* prizes : {&row->output, &row->lcMustOutput, &row->showOutput}) {
            for (const LotteryItemData& one : prizes->lotteryItemDatas) {
                expect(one.itemId, Format("LotteryData {0}", row->id));
                EXPECT_TRUE(one.rate > 0 && one.count > 0)
                    << "LotteryData " << row->id << " never gives " << one.itemId;
            }
        }
    }
}

TEST(World, TheDaysRaidsBringTheChestsThatAreShown)
{
    TestGame game;
    for (const PlunderRewardData* stage : TableDataMgr::GetAllPlunderRewardDatas()) {
        for (const ObjectInfo& info : AllOf(stage->ItemList)) {
            EXPECT_EQ(info.itemIndex, stage->icon) << "PlunderRewardData " << stage->id;
        }
    }
}

TEST(World, EveryTextHasBothLanguagesWithTheSamePlaceholders)
{
    TestGame game;
    TextDataSet texts(ResMgr::Load<engine::TextAsset>("TextDataSet")->text);
    std::set<int32_t> known;
    for (const TextTableData& row : texts.GetAllData()) {
        EXPECT_TRUE(known.insert(row.id).second) << row.id << " is the id of two texts";
        const std::string &cn = row.In(TextColumn::CN), &en = row.In(TextColumn::EN);
        EXPECT_FALSE(cn.empty() || en.empty()) << row.id << ": " << cn << " | " << en;
        for (const std::string& other : row.texts) {
            if (!other.empty())
                EXPECT_EQ(Placeholders(cn), Placeholders(other)) << row.id << ": " << cn << " | " << other;
        }
    }

    const std::set<std::string> named = {"name",       "describe",  "title",     "productName", "tagName",
                                         "desList",    "priceText", "rangeText", "helpText",    "tagText",
                                         "speakIndex", "copyList",  "text"};
    EachRow([&](const std::string& where, const JsonShape& shape, const void* row) {
        Walk("", shape, row, [&](const std::string& name, const JsonShape& shape, const void* at) {
            if (shape.kind != JsonShape::Kind::Whole || !named.contains(name)) return;
            int32_t id = *static_cast<const int32_t*>(at);
            bool needsNone = id == 0 && name != "productName";  // purchases for money need a name
            EXPECT_TRUE(needsNone || known.contains(id)) << where << "." << name << ": no text " << id;
        });
    });
}

TEST(World, EveryTextAndSoundThatCodeAndPanelsUseExists)
{
    TestGame game;
    TextDataSet texts(ResMgr::Load<engine::TextAsset>("TextDataSet")->text);
    const std::regex asked("(?:(?:Text|Tip)\\(|[=,{>] ?)([1-3][0-9]{7})\\b|[=\"](sfx_\\w+)[\"\\s]");
    const std::filesystem::path root = SOURCE_FOLDER;
    for (const char* folder : {"game", "assets/ui"}) {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(root / folder)) {
            if (!entry.is_regular_file()) continue;
            const std::string source = engine::Files::ReadText(entry.path().string()).value();
            for (std::sregex_iterator at(source.begin(), source.end(), asked), end; at != end; ++at) {
                const std::string text = (*at)[1], sound = (*at)[2];
                bool isThere = text.empty() ? engine::SoundClip::Find(sound) != nullptr
                                            : texts.GetDataByID(std::stoi(text)) != nullptr;
                EXPECT_TRUE(isThere) << entry.path() << " asks for a missing text or sound: " << text << sound;
            }
        }
    }
}

// At the festival, players also win objects for their island. Without a row, these are lost.
TEST(World, TheFestivalsTableHasAllObjectsOfTheIsland)
{
    TestGame game;
    const std::vector<const MapObjectData*> objects = TableDataMgr::GetAllMapObjectDatas();
    GlobalVariable::SetGameState(GameState::EventTemplate);
    for (const MapObjectData* row : objects) {
        EXPECT_TRUE(TableDataMgr::GetSingleMapObjectData(row->id))
            << row->id << " has no row in EventTemplateMapObjectDataTable";
    }
}

TEST(World, EveryObjectHasASpriteANameAndTheRowsThatItsFlagsNeed)
{
    TestGame game;
    const std::set buildings = {MapObjectIds::SleepBuilding_ObjectType, MapObjectIds::StoneBuilding_ObjectType,
                                MapObjectIds::GoldBuilding_ObjectType};
    for (const MapObjectData* row : TableDataMgr::GetAllMapObjectDatas()) {
        const std::string where = Format("{0} {1}", row->id, row->currentName);
        EXPECT_TRUE(engine::Sprites::Exists(std::to_string(row->id))) << where << " has no sprite";
        EXPECT_TRUE(row->name && row->describe) << where << " has no name or no description";
        EXPECT_TRUE(row->rarity > 0) << where << " has no rarity, which the game shows beside its name";
        EXPECT_EQ(row->area.size(), 2) << where;
        EXPECT_EQ(row->canClick, TableDataMgr::GetSingleTapEventData(row->id) != nullptr)
            << where << ": canClick does not fit TapEventData";
        EXPECT_EQ(row->canHarvest, TableDataMgr::GetSingleHarvestEventData(row->id) != nullptr)
            << where << ": canHarvest does not fit HarvestEventData";
        EXPECT_EQ(row->canSpawn, TableDataMgr::GetSingleSpawnEventData(row->id) != nullptr)
            << where << ": canSpawn does not fit SpawnEventData";
        EXPECT_EQ(row->destructType != 0, TableDataMgr::GetSingleDestructEventData(row->id) != nullptr)
            << where << ": destructType does not fit DestructEventData";
        EXPECT_TRUE(!buildings.contains(row->objectType) || Has<BuildingAttributesData>(row->id))
            << where << " has no row in BuildingAttributesData";
        bool isMonster = row->illustration == 5 && row->detachGrid;
        const MonsterAttributesData* monster = TableDataMgr::GetSingleMonsterAttributesData(row->id);
        EXPECT_EQ(isMonster, monster != nullptr) << where;
        EXPECT_TRUE(!monster || !monster->ap || monster->collectRate > 0) << where << " harvests in no time";
        const HarvestEventData* harvest = TableDataMgr::GetSingleHarvestEventData(row->id);
        EXPECT_TRUE(!harvest || harvest->time > 0) << where << " is harvested in no time";
        EXPECT_TRUE(!harvest || harvest->harvestAtSameTime > 0) << where << " cannot be harvested by any dragon";
    }

    // The game splits an amount of healing light into these orbs, so they have to be sorted, and the smallest must
    // be 1.
    const auto& powers = TableDataMgr::GetAllLifePowerDatas();
    EXPECT_EQ(powers.front()->value, 1);
    EXPECT_TRUE(std::is_sorted(powers.begin(), powers.end(), [](auto* a, auto* b) { return a->value < b->value; }));
}

TEST(World, ChainsRiseLevelByLevelToTheirEnd)
{
    TestGame game;
    for (const MergeEventData* rule : TableDataMgr::GetAllMergeEventDatas()) {
        const MapObjectData* from = TableDataMgr::GetSingleMapObjectData(rule->id);
        const MapObjectData* to = TableDataMgr::GetSingleMapObjectData(rule->targetID);
        ASSERT_TRUE(from && to) << rule->id;
        EXPECT_EQ(to->level, from->level + 1) << rule->id;
        EXPECT_EQ(to->objectType, from->objectType) << rule->id;
    }
    std::set<int32_t> inHandbook, inChains;
    for (const ChainGroupData* part : TableDataMgr::GetAllChainGroupDatas()) {
        inHandbook.insert(part->items.begin(), part->items.end());
    }
    for (const ChainTypeData* chain : TableDataMgr::GetAllChainTypeDatas()) {
        EXPECT_TRUE(inHandbook.contains(chain->id)) << "no ChainGroupData has the chain " << chain->id;
        inChains.insert(chain->illustrationList.begin(), chain->illustrationList.end());
        // Not all chains of the handbook can be merged. Some only list similar objects.
        bool grows = TableDataMgr::GetSingleMergeEventData(chain->illustrationList.front());
        for (size_t i = 0; i < chain->illustrationList.size(); i++) {
            const MergeEventData* rule = TableDataMgr::GetSingleMergeEventData(chain->illustrationList[i]);
            bool isLast = !grows || i + 1 == chain->illustrationList.size();
            int32_t id = chain->illustrationList[i], next = isLast ? 0 : chain->illustrationList[i + 1];
            EXPECT_EQ(rule ? rule->targetID : 0, next)
                << "in the chain " << chain->id << ", " << id << " merges into another object than the next one";
        }
    }
    for (const MergeEventData* rule : TableDataMgr::GetAllMergeEventDatas()) {
        EXPECT_TRUE(inChains.contains(rule->id)) << "no ChainTypeData has " << rule->id;
    }
    for (GameState map : {GameState::MainSceneMode, GameState::EventTemplate}) {
        GlobalVariable::SetGameState(map);
        const char* tables = map == GameState::EventTemplate ? "EventTemplate" : "";
        for (const MapObjectData* row : TableDataMgr::GetAllMapObjectDatas()) {
            EXPECT_EQ(row->canMerge, TableDataMgr::GetSingleMergeEventData(row->id) != nullptr)
                << tables << "MapObjectData " << row->id << ": canMerge does not fit " << tables << "MergeEventData";
        }
    }
}

TEST(World, TheHandbookCanBeCompleted)
{
    TestGame game;
    std::set<int32_t> cards, balls;
    for (const ChainTypeData* chain : TableDataMgr::GetAllChainTypeDatas())
        cards.insert(chain->illustrationList.begin(), chain->illustrationList.end());
    std::map<int32_t, int32_t> points;  // by rarity
    for (GameState map : {GameState::MainSceneMode, GameState::EventTemplate}) {
        GlobalVariable::SetGameState(map);
        for (const MapObjectData* row : TableDataMgr::GetAllMapObjectDatas()) {
            EXPECT_TRUE(!row->chainScore || cards.contains(row->id)) << row->id << " has points, but no card";
            points.try_emplace(row->rarity, row->chainScore);
            EXPECT_TRUE(!row->chainScore || row->chainScore == points[row->rarity])
                << row->id << " gives other points than the handbook promises for its rarity";
            EXPECT_TRUE(!row->canSelect || !row->illustration || cards.contains(row->id))
                << row->id << " shows the button of the handbook, but has no card";
            balls.insert(TrophyBallMgr::GetTrophyBallID(row->id));
        }
    }
    for (int32_t ball : TrophyBallMgr::trophyBallID)
        EXPECT_TRUE(!cards.contains(ball) || balls.contains(ball)) << "no object comes in the loot ball " << ball;
}

TEST(World, TheCellsOfTheIslandAreConsistent)
{
    TestGame game;
    MapDataCache map = Island();
    std::map<std::pair<int32_t, int32_t>, const MapGridGameData*> cells;
    for (const MapGridGameData& cell : map.playerDataList) cells[{cell.x, cell.y}] = &cell;
    ASSERT_EQ(cells.size(), size_t(map.width * map.height));

    std::map<int32_t, std::vector<int32_t>> areas;
    std::set<std::pair<int32_t, int32_t>> covered;
    for (const MapGridGameData& cell : map.playerDataList) {
        const std::string where = Format("cell {0},{1}", cell.x, cell.y);
        bool isSea = cell.hasTerrain == 0;
        EXPECT_EQ(isSea, TableDataMgr::GetSingleVegetationData(cell.hasVegetation) == nullptr) << where;
        EXPECT_TRUE(!cell.purificationLevel || TableDataMgr::GetSingleDeadLandData(cell.purificationLevel)) << where;
        EXPECT_FALSE(isSea && (cell.purificationLevel || cell.sealLockId || cell.entityId)) << where;
        if (cell.sealLockId) areas[cell.sealLockId].insert(areas[cell.sealLockId].end(), {cell.x, cell.y});
        if (!cell.entityId) continue;
        const MapObjectData* thing = TableDataMgr::GetSingleMapObjectData(cell.entityId);
        ASSERT_TRUE(thing) << where;
        for (int32_t x = cell.x; x < cell.x + thing->area[0]; x++) {
            for (int32_t y = cell.y; y < cell.y + thing->area[1]; y++) {
                std::pair place(x, y);
                EXPECT_TRUE(cells.contains(place) && cells[place]->hasTerrain) << where << " reaches into the sea";
                EXPECT_TRUE(cells[place] && cells[place]->sealLockId == cell.sealLockId) << where << " is in two areas";
                EXPECT_TRUE(covered.insert(place).second) << where << " stands on another object";
            }
        }
    }

    for (const MapUnlockData* row : TableDataMgr::GetAllMapUnlockDatas()) {
        EXPECT_EQ(row->area, areas[row->id])
            << "MapUnlockData " << row->id << " does not name exactly these cells: " << engine::ToJson(areas[row->id]);
        areas.erase(row->id);
    }
    EXPECT_TRUE(areas.empty()) << "there is no MapUnlockData for the locked area " << areas.begin()->first;
    // The tutorial needs eggs at these places.
    for (auto place : {std::pair(8, 2), std::pair(7, 3), std::pair(7, 4)}) EXPECT_EQ(cells[place]->entityId, 55001);
    EXPECT_FALSE((cells[{7, 2}]->entityId));
}

TEST(World, MapsHoldOnlyWhatExists)
{
    TestGame game;
    for (const std::string& file : engine::Resources::List("maps")) {
        const bool isOfFestival = file.starts_with("maps/Map_Festival");
        GlobalVariable::SetGameState(isOfFestival ? GameState::EventTemplate : GameState::MainSceneMode);
        const auto map = engine::FromJson<MapDataCache>(engine::Resources::Read(file).value());
        for (const MapGridGameData& cell : map.playerDataList) {
            const std::string where = Format("{0}, cell {1},{2}: there is no ", file, cell.x, cell.y);
            EXPECT_TRUE(!cell.hasVegetation || Has<VegetationData>(cell.hasVegetation))
                << where << "ground " << cell.hasVegetation;
            EXPECT_TRUE(!cell.purificationLevel || Has<DeadLandData>(cell.purificationLevel))
                << where << "dead land " << cell.purificationLevel;
            EXPECT_TRUE(!cell.entityId || Has<MapObjectData>(cell.entityId)) << where << "object " << cell.entityId;
        }
    }
}

TEST(World, SkeletonsCanBeRead)
{
    TestGame game;
    const size_t before = TestLog::Lines().size();
    for (const std::string& file : engine::Resources::List("skeletons")) {
        engine::SkeletonData::Load(std::filesystem::path(file).stem().string());
    }
    for (size_t i = before; i < TestLog::Lines().size(); i++) ADD_FAILURE() << TestLog::Lines()[i].text;
}

TEST(World, TasksLeadFromOneToTheNext)
{
    TestGame game;
    std::set<int32_t> followers;
    for (const TaskData* row : TableDataMgr::GetAllTaskDatas()) {
        SCOPED_TRACE(Format("TaskData {0}", row->id));
        EXPECT_TRUE(row->count > 0 && row->reward.defaultLoot && row->describe);
        EXPECT_TRUE(!row->tragetIndex || TableDataMgr::GetSingleMapObjectData(row->tragetIndex));
        EXPECT_TRUE(row->tragetIndex || engine::Sprites::Exists(row->taskIcon)) << "the task has no picture";
        EXPECT_TRUE(!row->targetTag || row->tagText) << "nothing says what counts";
        if (!row->nextTask) continue;
        EXPECT_TRUE(followers.insert(row->nextTask).second) << "two tasks lead to " << row->nextTask;
        const TaskData* next = TableDataMgr::GetSingleTaskData(row->nextTask);
        ASSERT_TRUE(next);
        EXPECT_EQ(std::pair(next->showPos, next->level), std::pair(row->showPos, row->level));
    }
    std::set<int32_t> places;
    for (const TaskData* row : TableDataMgr::GetAllTaskDatas()) {
        if (row->level != 0 || followers.contains(row->id)) continue;
        EXPECT_TRUE(places.insert(row->showPos).second) << row->id;
    }
    EXPECT_EQ(places, (std::set{1, 2, 3})) << "the three places do not each have a first task";

    auto ofIsland = std::ranges::count(TableDataMgr::GetAllTaskDatas(), 0, &TaskData::level);
    auto adventures = std::ranges::count_if(TableDataMgr::GetAllLevelDatas(), [](auto* row) { return row->id > 0; });
    const int64_t stars = ofIsland + 3 * adventures;
    EXPECT_EQ(TableDataMgr::GetSingleConstValue(805)->value, stars)
        << "ConstValue 805 is not the number of stars that can be won";
    auto canBeEarned = [&](const auto* row) {
        return row->unlockType != UserInforModel::Unlock_TaskStartCount || row->needCount <= stars;
    };
    EXPECT_TRUE(std::ranges::all_of(TableDataMgr::GetAllHeadIconDatas(), canBeEarned)) << "an avatar needs more stars";
    EXPECT_TRUE(std::ranges::all_of(TableDataMgr::GetAllHeadBoxDatas(), canBeEarned)) << "a frame needs more stars";
}

TEST(World, ChaptersHaveAllTheirParts)
{
    TestGame game;
    std::set<int32_t> unlocked = {1};
    for (const LevelData* chapter : TableDataMgr::GetAllLevelDatas()) {
        unlocked.insert(chapter->unlockLevelList.begin(), chapter->unlockLevelList.end());
    }
    for (const LevelData* chapter : TableDataMgr::GetAllLevelDatas()) {
        if (chapter->id == 0) continue;  // the island
        SCOPED_TRACE(Format("LevelData {0}", chapter->id));
        EXPECT_TRUE(unlocked.contains(chapter->id)) << "no chapter has this one in its unlockLevelList";
        EXPECT_TRUE(Has<TipsData>(chapter->id)) << "there is no row with this id in TipsDataTable";
        EXPECT_TRUE(engine::Sprites::Exists(chapter->imagePath)) << "there is no picture " << chapter->imagePath;
        std::set<int32_t> free = {-1};  // -1 hides a picture
        for (const ObjectInfo& card : AllOf(chapter->freeReward1)) {
            const LootData* loot = TableDataMgr::GetSingleLootData(card.itemIndex);
            for (const ObjectInfo& prize : loot ? AllOf(loot->outputItems) : std::vector{card}) {
                free.insert(prize.itemIndex);
            }
        }
        for (int32_t id : chapter->rewardShow) EXPECT_TRUE(free.contains(id)) << "no free card holds the shown " << id;
        const auto file = ResMgr::Load<engine::TextAsset>(engine::ToText(chapter->id));
        ASSERT_TRUE(file) << "there is no map of this name";
        const auto map = engine::FromJson<MapDataCache>(file->text);
        auto dead = std::ranges::count_if(map.playerDataList, [](auto& cell) { return cell.purificationLevel > 0; });
        for (int32_t id : chapter->taskList) {
            const TaskData* task = TableDataMgr::GetSingleTaskData(id);
            ASSERT_TRUE(task) << "there is no task " << id;
            bool isToHeal = TaskType(task->targetType) == TaskType::PurifyTerrain;
            EXPECT_TRUE(!isToHeal || task->count <= dead) << "the map has less dead land than TaskData " << id;
        }
    }
}

TEST(World, TheTutorialLeadsFromStepToStep)
{
    // Nothing is on the screen until adventures open. The others are only in progress that an older version has saved.
    constexpr int32_t untilAdventuresOpen = 20240, oldBoat = 20230, oldEnd = 20251;
    TestGame game;
    std::map<int32_t, std::set<int32_t>> sections;
    for (const TutorialTableData* row : TableDataMgr::GetAllTutorialTableDatas())
        sections[row->section].insert(row->id);
    EXPECT_EQ(sections.size(), 10u);
    for (const auto& [section, ids] : sections) {
        auto leads = [&ids = ids](int32_t id) { return ids.contains(id) || id == *ids.rbegin() + 1; };
        std::set<int32_t> laidOut;
        for (const TutorialUIData& layout : TutorialUIModel::Deserialize(TutorialSection(section))) {
            SCOPED_TRACE(layout.tutorialId);
            EXPECT_TRUE(layout.intervalId == section && ids.contains(layout.tutorialId))
                << "the layout belongs to no step of this section";
            laidOut.insert(layout.tutorialId);
            bool isDrag = TutorialType(layout.tutorialType) == TutorialType::Move;
            bool holdsUp = layout.tutorialUiType == 0 && !isDrag && layout.endTimeOver == 0;
            EXPECT_TRUE(!holdsUp || layout.dialogue.structureType == 1) << "nothing leads to the next step";
            bool blocksAll = holdsUp && TutorialType(layout.tutorialType) == TutorialType::Dialogue;
            EXPECT_TRUE(!blocksAll || layout.dialogue.dataList[0].display) << "the blocked island is not dimmed";
        }
        for (int32_t id : ids) {
            SCOPED_TRACE(id);
            const TutorialTableData& row = *TableDataMgr::GetSingleTutorialTableData(id);
            EXPECT_TRUE(leads(id + row.nextStepCount) && leads(id - row.previousStepCount) && leads(row.skipIndex));
            EXPECT_TRUE(laidOut.contains(id) || id == untilAdventuresOpen || id == oldBoat || id == oldEnd)
                << "the step has no layout";
        }
    }
}

TEST(World, TheIslandHasEnoughToMergeForTenMinutes)
{
    TestGame game;
    MapDataCache map = Island();
    int32_t expOfLevel5 = 0;
    for (int32_t level = 1; level < 5; level++) expOfLevel5 += TableDataMgr::GetSingleRoleExpData(level)->exp;
    for (uint32_t seed : {1, 2, 3}) {
        GreedyMerger player(map, seed);
        const size_t cells = player.LivingCells();
        int merges = 0;
        while (player.Merge()) merges++;
        EXPECT_GE(merges, 120);
        EXPECT_GE(player.exp, expOfLevel5);
        EXPECT_GE(player.LivingCells(), 4 * cells);
    }
}
