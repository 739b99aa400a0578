#pragma once
#include <cstdint>
#include <optional>
#include <span>

#include "game/map/records/MapObjectGameData.h"

class MapObject;
struct Point;
namespace GameProto {
class Add_object_info;
class Coord;
class Map_object_data;
class Monster_data;
class Monster_identity_data;
}  // namespace GameProto

// A map object lives on the map, in the client's own records and in the server's messages. These turn one form into
// another; they make new records and never change what they are given. Cells, ids and amounts are never negative there:
// a negative one throws std::out_of_range, and nothing is sent.
class DataConvert {
public:
    static GameProto::Coord GetCoord(Point itemPoint);

    // ---- objects for the server
    static GameProto::Map_object_data GetMapObjectData(const MapObject& gameObject);
    static GameProto::Map_object_data GetMapObjectData(const MapObjectGameData& gameData);
    static GameProto::Map_object_data GetMapObjectData(int32_t id);
    static GameProto::Map_object_data GetMapObjectData(std::span<const int32_t> rewardList);  // in a loot ball
    static GameProto::Add_object_info GetAddObjData(const MapObject& object);                 // with its cell
    static GameProto::Monster_data GetServerMonsterData(const MapObject& monster);
    // Nothing, and a line in the log, for what is no monster.
    static std::optional<GameProto::Monster_identity_data> GetMonsterIdentityData(const MapObject& gameObject);

    // ---- objects for the client's own records
    static MapObjectGameData GetMapObjectGameData(const MapObject& gameObject);
    static MapObjectGameData ConverServeMapObjectData(const GameProto::Map_object_data& data, int32_t x, int32_t y);
    static MapObjectGameData ConverServerMapObjectData(const GameProto::Monster_data& monster, int32_t monsterId);
    static MonsterIDData GetMonsterIDData(const MapObject& gameObject);
    static MonsterIDData GetMonsterIDData(const GameProto::Monster_identity_data& serverData);
};
