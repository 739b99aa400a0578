#include "game/core/GlobalVariable.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "game/map/unlock/AdvancedAreaUnlockTipUICtrl.h"
#include "game/map/unlock/MapUnlockSlider.h"
#include "game/tables/MapRows.h"
#include "game/tables/TableDataMgr.h"
#include "game/ui/UIDef.h"
#include "game/ui/UIMgr.h"
#include "tests/game/map/SmallMap.h"

namespace {

// Three cells of locked land, each an area of its own; the last is for those who spend gems.
struct LockedLand : SmallMap {
    LockedLand() : SmallMap({".###"})
    {
        TableDataMgr::Set(std::make_shared<const Table<MapUnlockData>>());
        Row<MapUnlockData>(101) = {101, MapUnlockDataType::MonsterPowerUnlock, 0, 0, 5, {}, {1, 0}, {1, 0}};
        Row<MapUnlockData>(102) = {102, MapUnlockDataType::MonsterPowerUnlock, 0, 0, 9, {}, {2, 0}, {2, 0}};
        Row<MapUnlockData>(501) = {501, MapUnlockDataType::ConsumeDiamondUnlock, 50, 0, 0, {}, {3, 0}, {3, 0}};
        Build();
    }
};

}  // namespace

TEST(MapUnlock, OpensAnAreaAsAWhole)
{
    LockedLand game;
    std::vector<int32_t> heard;
    MapMgr::Event_UnLockHighArea().Add([&](int32_t id) { heard.push_back(id); });
    MapMgr::RunUnlock(101, false);
    MapMgr::RunUnlock(101, false);
    EXPECT_EQ(game.Picture()[0], "..##") << "the land is free before its clouds are gone";
    EXPECT_TRUE(game.Cell(1, 0).sealLock);
    game.Step(4);
    EXPECT_FALSE(game.Cell(1, 0).sealLock);
    EXPECT_FALSE(MapMgr::IsUnlockHighEndArea(101));
    EXPECT_EQ(heard, std::vector<int32_t>{101});
}

TEST(MapUnlock, TellsWhatAnAreaWaitsFor)
{
    LockedLand game;
    EXPECT_LT(engine::WorldBounds(*game.driver->Find("MapUnlockSlider")).width, 10) << "in its first frame";
    MapMgr::SetCostDiamondTotal(20);
    EXPECT_EQ(game.Text("MapUnlockSlider/powerProgressText"), "0/5");
    EXPECT_FALSE(game.Visible("MapUnlockSlider/unlockButton"));
    MapMgr::SetCostDiamondTotal(50);
    EXPECT_TRUE(game.Visible("MapUnlockSlider/unlockButton"));
}

TEST(MapUnlock, KeepsWhatWasBoughtForTheNextIsland)
{
    LockedLand game;
    MapMgr::ClearMap();
    GlobalVariable::SetGameState(GameState::LevelModel);
    MapMgr::UnlockHighEndArea(501);
    MapMgr::UnlockHighEndArea(102);
    GlobalVariable::SetGameState(GameState::MainSceneMode);
    game.Build();
    game.Step(1);  // the camera goes there first
    EXPECT_EQ(game.Picture()[0], ".#..");
}

TEST(MapUnlock, ExplainsWhatOpensAnArea)
{
    LockedLand game;
    auto* forGems = UIMgr::ShowUI<AdvancedAreaUnlockTipUICtrl>(UIDef::AdvancedAreaUnlockTipUI);
    ASSERT_TRUE(forGems);
    MapMgr::SetCostDiamondTotal(20);
    forGems->InitData(game.Row<MapUnlockData>(501));
    game.Step(1);
    EXPECT_EQ(game.Text("AdvancedAreaUnlockTipUI/sliderText"), "20 / 50");
    EXPECT_FALSE(game.Visible("AdvancedAreaUnlockTipUI/buyButton"));
    game.Tap("AdvancedAreaUnlockTipUI/closeButton");

    game.driver->Tap(game.driver->PlaceOf("MapUnlockSlider/powerProgressText"));
    EXPECT_TRUE(UIMgr::IsOpen(UIDef::MonsterPowerUnlockTipUI));
}
