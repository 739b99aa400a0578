#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "game/map/records/MapObjectGameData.h"

struct CommonRewardData;
class MapObject;
struct Point;
struct ShowObjectData;
namespace GameProto {
class Add_object_info;
class Coord;
class Map_object_data;
class Monster_data;
class Monster_identity_data;
class Shop_act_data;
}  // namespace GameProto

// A map object lives on the map, in the client's own records and in the server's messages. These turn one form into
// another; they make new records and never change what they are given. Cells, ids and amounts are never negative there:
// a negative one throws std::out_of_range, and nothing is sent.
class DataConvert {
public:
    static uint32_t NotNegative(int32_t value);  // or throws
    static GameProto::Coord GetCoord(Point itemPoint);

    // ---- objects for the server
    static GameProto::Map_object_data GetMapObjectData(const MapObject& gameObject);
    static GameProto::Map_object_data GetMapObjectData(const MapObjectGameData& gameData);
    static GameProto::Map_object_data GetMapObjectData(int32_t id);
    static GameProto::Map_object_data GetMapObjectData(std::span<const int32_t> rewardList);  // in a loot ball
    // The loot ball with what a claim brings beside currencies, if it brings anything.
    static std::optional<GameProto::Map_object_data> LootBallOf(const std::vector<CommonRewardData>& rewards);
    static GameProto::Add_object_info GetAddObjData(const MapObject& object);  // with its cell
    static GameProto::Monster_data GetServerMonsterData(const MapObject& monster);
    // Nothing, and a line in the log, for what is no monster.
    static std::optional<GameProto::Monster_identity_data> GetMonsterIdentityData(const MapObject& gameObject);

    // ---- what the island's monsters do, told as it happens. Elsewhere nobody counts them.
    static void AddMonsterToServer(const MapObject& monster);  // it is new
    static void DelMonsterToServer(const MapObject& monster);  // it has left the island
    // It has harvested once and may carry something now. Without a source that one is used up and gone from its cell.
    static void MonsterCollectOver(const MapObject& monster, const MapObject* source, Point cell, int32_t mountID);
    // What it carried stands on the land or floats in a ball; with neither it is lost.
    static void MonsterLayDown(const MapObject& monster, const MapObject* onGrid, const MapObject* ball);

    // ---- objects for the client's own records
    static MapObjectGameData GetMapObjectGameData(const MapObject& gameObject);
    static MapObjectGameData ConverServeMapObjectData(const GameProto::Map_object_data& data, int32_t x, int32_t y);
    static MapObjectGameData ConverServerMapObjectData(const GameProto::Monster_data& monster, int32_t monsterId);
    static MonsterIDData GetMonsterIDData(const MapObject& gameObject);
    static MonsterIDData GetMonsterIDData(const GameProto::Monster_identity_data& serverData);
    static MapObjectGameData ConvetTrophyBallDataById(int32_t id) { return {.id = id}; }
    static MapObjectGameData ConvetTrophyBallDataById(int32_t entityID, int32_t key)
    {
        return {.id = entityID, .shop_id = key};
    }

    // ---- loot balls of the server
    static int32_t CalculateTrophyBallID(const GameProto::Map_object_data& serverData);
    // What is in one, each kind once with its number.
    static std::vector<ShowObjectData> GetShowDataFromTrophyBall(const GameProto::Map_object_data& serverData);

    // ---- what was bought
    static GameProto::Shop_act_data GetBoughtObjectData(const MapObject& bought, Point cell, bool isFloating);
};
