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

// Converts map objects between their three forms: a MapObject on the map, a MapObjectGameData in the client's records,
// and the server's messages. Arguments are never changed. Messages have no negative cells, ids and amounts: a negative
// number throws std::out_of_range, and nothing is sent.
class DataConvert {
public:
    static uint32_t UnsignedOrThrow(int32_t value);  // throws if the value is negative
    static GameProto::Coord GetCoord(Point itemPoint);

    // ---- objects for the server
    static GameProto::Map_object_data GetMapObjectData(const MapObject& gameObject);
    static GameProto::Map_object_data GetMapObjectData(const MapObjectGameData& gameData);
    static GameProto::Map_object_data GetMapObjectData(int32_t id);
    // A loot ball that holds these objects.
    static GameProto::Map_object_data GetMapObjectData(std::span<const int32_t> rewardList);
    // A loot ball with all rewards that are no currencies; nothing if there are none.
    static std::optional<GameProto::Map_object_data> LootBallOf(const std::vector<CommonRewardData>& rewards);
    static GameProto::Add_object_info GetAddObjData(const MapObject& object);  // with its cell
    static GameProto::Monster_data GetServerMonsterData(const MapObject& monster);
    // Returns nothing and logs an error if the object is no dragon.
    static std::optional<GameProto::Monster_identity_data> GetMonsterIdentityData(const MapObject& gameObject);

    // ---- reports to the server of what the island's dragons do. On other maps these do nothing.
    static void AddMonsterToServer(const MapObject& monster);  // a new dragon has appeared
    static void DelMonsterToServer(const MapObject& monster);  // the dragon has left the island
    // The dragon has finished a harvest. `source` is the harvested object, or null if the last harvest removed it from
    // `cell`. `mountID` is the id of what the dragon carries now, 0 for nothing.
    static void MonsterCollectOver(const MapObject& monster, const MapObject* source, Point cell, int32_t mountID);
    // The dragon has laid down the thing that it carried: onto the land (`onGrid`) or into a loot ball (`ball`). If
    // both are null, the thing is lost.
    static void MonsterLayDown(const MapObject& monster, const MapObject* onGrid, const MapObject* ball);

    // ---- objects for the client's own records
    static MapObjectGameData GetMapObjectGameData(const MapObject& gameObject);
    static MapObjectGameData ConverServeMapObjectData(const GameProto::Map_object_data& data, int32_t x, int32_t y);
    static MapObjectGameData ConverServerMapObjectData(const GameProto::Monster_data& monster, int32_t monsterId);
    static MonsterIDData GetMonsterIDData(const MapObject& gameObject);
    static MonsterIDData GetMonsterIDData(const GameProto::Monster_identity_data& serverData);
    // An object in a loot ball.
    static MapObjectGameData ConvetTrophyBallDataById(int32_t id) { return {.id = id}; }
    static MapObjectGameData ConvetTrophyBallDataById(int32_t entityID, int32_t key)
    {
        return {.id = entityID, .shop_id = key};
    }

    // ---- loot balls of the server
    static int32_t CalculateTrophyBallID(const GameProto::Map_object_data& serverData);
    // The contents of a loot ball: each kind once, with its count.
    static std::vector<ShowObjectData> GetShowDataFromTrophyBall(const GameProto::Map_object_data& serverData);

    // ---- what was bought
    static GameProto::Shop_act_data GetBoughtObjectData(const MapObject& bought, Point cell, bool isFloating);
};
