#include "game/map/saves/SaveInTime.h"

#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t house = 30101, tree = 20101;

// The stored cells, each as "xy id level": the object's id, or - if there is none, and the level of the dead land.
std::vector<std::string> Rows()
{
    std::vector<std::string> rows;
    for (auto row : SaveInTime::LoadTable(SaveInTime::MapGridTableName)) {
        std::string cell = row["delete_flag"].Int() ? "-" : row["id"].Text();
        rows.push_back(row["x"].Text() + row["y"].Text() + " " + cell + " " + row["purification_level"].Text());
    }
    return rows;
}

}  // namespace

TEST(SaveInTime, SavesTheFestivalsMapCellByCell)
{
    SmallMap game({"..d",  //
                   "h.t"},
                  {{'h', house, 2}, {'t', tree}});
    SaveInTime::Init(7);
    SaveInTime::InitializeDataTabel();
    EXPECT_FALSE(SaveInTime::haveCache());  // only the festival's map is stored, not the island
    EXPECT_TRUE(SaveInTime::LoadTable(SaveInTime::MonsterTableName).Columns().empty());

    GlobalVariable::SetGameState(GameState::EventTemplate);
    SaveInTime::InitializeDataTabel();
    EXPECT_EQ(Rows(), (std::vector<std::string>{"00 30101 0", "01 - 0", "10 - 0", "11 - 0", "20 20101 0", "21 - 1"}));

    // Changes are noted first and written a moment later, with the values of that moment. If an object is noted twice,
    // the later note counts.
    SaveInTime::UpdateMapObjectTable({2, 0}, game.At(2, 0));
    SaveInTime::UpdateMapObjectTable({0, 0}, game.At(0, 0));
    SaveInTime::UpdateMapGridTable(game.Cell(2, 1));
    SaveInTime::UpdateMonsterTable(1, game.At(0, 0));
    SaveInTime::UpdateMonsterTable(2, game.At(0, 0));
    SaveInTime::UpdateMonsterTable(1, nullptr);
    game.Cell(2, 1).deadLandData = nullptr;
    MapMgr::RecycleEntityMapObject(game.At(2, 0));
    EXPECT_EQ(Rows()[4], "20 20101 0");
    game.Step(0.2);
    EXPECT_EQ(Rows(), (std::vector<std::string>{"00 30101 0", "01 - 0", "10 - 0", "11 - 0", "20 - 0", "21 - 0"}));
    auto monsters = SaveInTime::LoadTable(SaveInTime::MonsterTableName);
    ASSERT_EQ(monsters.Size(), 1u);
    EXPECT_EQ(monsters[0]["id"].Int(), 2);
    EXPECT_EQ(monsters[0]["carry_id"].Int(), house);

    // Changes that were noted on one map must not be written into the tables of the next map.
    SaveInTime::UpdateMapObjectTable({0, 0}, nullptr);
    SaveInTime::InitializeDataTabel();
    game.Step(0.2);
    EXPECT_EQ(Rows()[0], "00 30101 0");
    SaveInTime::DeleteDataTable();
    EXPECT_FALSE(SaveInTime::haveCache());
}

TEST(SaveInTime, KeepsTheObjectBelowAFreeOneThatDisappears)
{
    SmallMap game({"t."}, {{'t', tree}});
    MapObject* free = MapMgr::AddMapObjectOnPosition(Point(0, 0), 72901);
    ASSERT_TRUE(free);
    GlobalVariable::SetGameState(GameState::EventTemplate);
    SaveInTime::Init(7);
    SaveInTime::InitializeDataTabel();
    MapMgr::RemoveMapObjectEntity(*free);
    game.Step(0.2);
    EXPECT_EQ(Rows(), (std::vector<std::string>{"00 20101 0", "10 - 0"}));
}
