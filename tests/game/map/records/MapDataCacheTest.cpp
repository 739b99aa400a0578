#include "game/map/records/MapDataCache.h"

#include <gtest/gtest.h>

#include "game/map/MapData.h"

using namespace engine;

TEST(MapDataCache, KeepsItsSavedForm)
{
    auto map = FromJson<MapDataCache>(R"({"height":2,"playerDataList":[{"x":1,"sealLockId":7}],"other":[1]})");
    EXPECT_EQ(ToJson(map),
              R"({"width":0,"height":2,"playerDataList":[{"x":1,"y":0,"hasTerrain":0,"hasVegetation":0,)"
              R"("vegetationHue":0,"entityId":0,"purificationLevel":0,"sealLockId":7}],"mapDataArray":null})");

    EntityAndMonsterDataCache objects;
    objects.entityList.push_back({.id = 301, .name = "龙巢", .sleep_TimeStamp = 1700000000000});
    objects.entityList[0].sleeper_List = {{50302, 7}, {50302, 8}};
    objects.entityList[0].object_list = {{.id = 5}};
    EXPECT_EQ(FromJson<EntityAndMonsterDataCache>(ToJson(objects)).entityList, objects.entityList);
}

TEST(MapData, ReadsTheTextOfAVector)
{
    EXPECT_EQ(MapData::VectorFromText(MapData::VectorToText({1.5f, -2})), Vec2(1.5f, -2));
    EXPECT_EQ(MapData::VectorFromText("{7}"), Vec2(7, 0));
}

TEST(MapObjectGameDataKey, IsDifferentForEachObject)
{
    Dict<MapObjectGameDataKey, int> found;
    for (int i = 0; i < 4; ++i) found[{0, 0, 50302, i}] = i;
    found[{3, 4, 30101, 0}] = 9;
    EXPECT_EQ(found.Size(), 5u);
    EXPECT_EQ(found.Get({0, 0, 50302, 2}), 2);
    EXPECT_EQ(found.Get({3, 4, 30101, 0}), 9);
    EXPECT_EQ(std::hash<MapObjectGameDataKey>()({-1, 4, 30101, 0}), size_t(uint32_t(-1) ^ 12 ^ 210707));
}
