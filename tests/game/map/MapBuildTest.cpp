#include "engine/scene/Scene.h"
#include "game/map/entities/MapObject.h"
#include "game/map/grid/MapGrid.h"
#include "tests/game/map/SmallMap.h"

TEST(MapBuild, MakesTheMapThatWasDescribed)
{
    std::vector<std::string> drawn{"~~~~~~", "~##dd~", "~#dda~", "~a..a~", "~~~~~~"};
    SmallMap game(drawn, {{'a', 10101}});
    EXPECT_EQ(game.Picture(), drawn);
    MapMgr::ClearMap();
    EXPECT_EQ(MapMgr::GetMapObjectEntityByID(10101), nullptr);
    game.Build();
    EXPECT_EQ(game.Picture(), drawn) << "from the pools";
}

TEST(MapBuild, GivesTheNewPlayerTheWholeFirstIsland)
{
    TestGame game;
    engine::Scene::Load("Main");
    game.Step(0.1);
    MapMgr::LoadGameDataFromLocalCache();
    MapMgr::OpenBaseCamp();
    for (int frame = 0; frame < 30 && MapMgr::IsMapInitialzeLoading(); frame++) game.Step(1 / 30.0);
    ASSERT_FALSE(MapMgr::IsMapInitialzeLoading());

    const MapDataCache& map = MapMgr::Island().map;
    EXPECT_EQ(map.playerDataList.size(), 35u * 35u);
    for (const MapGridGameData& record : map.playerDataList) {
        const MapObject* object = MapMgr::GetMapGridData(record.x, record.y)->entity.Get();
        bool isAnchor = object && object->StaticPos() == Point(record.x, record.y);
        EXPECT_EQ(isAnchor ? object->Id() : 0, record.entityId) << record.x << "," << record.y;
    }
    EXPECT_GT(MapMgr::GetEmptyPlotCount(), 20);
}

TEST(MapBuild, BeginsAgainWhenAnotherMapComesFirst)
{
    SmallMap game({"....", "...."});
    game.snapshot.map.width = 60;
    game.snapshot.map.height = 60;
    MapMgr::LoadMapInitialzeData(game.snapshot);
    game.snapshot.map.width = game.snapshot.map.height = 2;
    game.Build();
    EXPECT_EQ(game.Picture(), (std::vector<std::string>{"..", ".."})) << "cells off the map are left out";
}
