#include "game/core/PlayerData.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/tables/MapRows.h"
#include "tests/game/map/SmallMap.h"

namespace {

constexpr int32_t smallOrb = 70101;

void SendOrb(Point from, int32_t points)
{
    MapMgr::CreatPurificationPowerLogic(from, MapMgr::GetWorldPosByPoint(from), smallOrb, points);
}

}  // namespace

TEST(Purification, AddsUpUntilTheLandIsCured)
{
    SmallMap game({"..d"});
    SendOrb({0, 0}, 4);
    EXPECT_TRUE(MapMgr::IsPurifying());
    game.Step(4);
    EXPECT_FALSE(MapMgr::IsPurifying());
    EXPECT_EQ(game.Cell(2, 0).CurPurificationValue(), 4);
    SendOrb({0, 0}, 6);
    game.Step(4);
    EXPECT_EQ(game.Picture()[0], "...");
}

TEST(Purification, SendsOnWhatIsTooMuch)
{
    SmallMap game({".ddd"});
    SendOrb({0, 0}, 25);
    game.Step(12);
    EXPECT_EQ(std::ranges::count(game.Picture()[0], 'd'), 1);
    int32_t left = 0;
    for (const MapGrid* cell : MapMgr::MapGrids()) {
        if (cell->Status() == MapGridState::UnlockButDead) left += cell->CurPurificationValue();
    }
    EXPECT_EQ(left, 5) << "no point is lost";
}

TEST(Purification, BecomesExperienceWithoutDeadLand)
{
    SmallMap game({".."});
    int32_t before = PlayerData::CurrentExp();
    SendOrb({0, 0}, 3);
    EXPECT_FALSE(MapMgr::IsPurifying());
    EXPECT_EQ(PlayerData::CurrentExp(), before + 3);
}

TEST(Purification, EndsWithItsMap)
{
    SmallMap game({".d"});
    SendOrb({0, 0}, 4);
    game.Step(0.2);
    MapMgr::ClearMap();
    EXPECT_FALSE(MapMgr::IsPurifying());
    game.Build();
    game.Step(4);
    EXPECT_EQ(game.Cell(1, 0).CurPurificationValue(), 0);
}
