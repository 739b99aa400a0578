#pragma once
#include <array>
#include <cstdint>
#include <vector>

#include "engine/core/Dict.h"
#include "engine/core/Math.h"
#include "game/map/grid/Point.h"
#include "game/map/records/MapObjectGameData.h"

class MapObject;
namespace GameProto {
class Camp_data;
class Map_object_data;
class Update_object_event;
}  // namespace GameProto

// Loot balls float over the map and hold objects for which there was no free cell. Each ball has a record in a list of
// its map. The server has a list of the island's balls too, perhaps in another order: client and server identify a ball
// by its contents.
class TrophyBallMgr {
public:
    static constexpr std::array<int32_t, 6> trophyBallID{72901, 72902, 72903, 72904, 72905, 72906};  // by rarity
    static inline const engine::Vec3 INIT_POS{3.5f, 9, 0};  // for balls without a place of their own
    static engine::Vec3 ViewCenter();                       // the middle of the screen

    // The id of the ball for a rarity, for an object, and for the rarest of several objects.
    static int32_t GetTrophyBallByRarity(int32_t rarity);
    static int32_t GetTrophyBallID(int32_t entityID);
    static int32_t GetTrophyBallID(const std::vector<int32_t>& entityIDList);
    static bool IsTrophyBall(int32_t entityID);

    // Gives the player a ball on his island, whatever map is in play. On the island it appears at once. On other maps
    // this returns null, and the ball appears when the island is built again.
    static MapObject* BringHome(MapObjectGameData ball, engine::Vec3 place = INIT_POS);
    static MapObject* BringHome(const std::vector<int32_t>& idList, engine::Vec3 place = INIT_POS);
    static MapObject* BringHome(const GameProto::Map_object_data& ball);  // packed by the server
    // The record of a ball with these objects. Leaves out what a ball cannot hold: objects that are not bound to cells,
    // except dragons.
    static MapObjectGameData GetNewTrophyBallData(std::vector<int32_t> idList);

    // Adds a ball to the map in play. Null when a ball can hold none of the objects.
    static MapObject* AddTrophyBall(engine::Vec3 pos, std::vector<int32_t> idList);
    static MapObject* AddTrophyBall(Point point, std::vector<int32_t> idList);
    static MapObject* AddTrophyBall(engine::Vec3 pos, const MapObject& content);  // the object keeps its state
    static MapObject* AddTrophyBallEntity(engine::Vec3 pos, MapObjectGameData record);

    // The records of the balls on the island, and those on all other maps by chapter index. Despite its name, the
    // second holds all balls, not only empty ones.
    static const std::vector<MapObjectGameData>& BaseCampTrophyBallList();
    static const engine::Dict<int32_t, std::vector<MapObjectGameData>>& ChapterEmptyBallDic();
    // Where the balls floated when the player last dragged one: by chapter, each list in the order of the records then.
    static const engine::Dict<int32_t, std::vector<engine::Vec3>>& BallPos();
    static void ClearLevelData(int32_t chapterIndex);  // does nothing for the island

    // Whether an object in a ball has no saved state and so comes out as a new one.
    static bool ShouldInit(const MapObjectGameData& content);

    static void InitDataFromCache();                                   // from this device alone
    static void InitDataFromServer(const GameProto::Camp_data& camp);  // the island's balls from the server
    static void InitTrophyBalls();                                     // called when a map has been built
    static void RecordBallPos();

    static bool CheckDataValid(const MapObjectGameData& ball);  // whether there is a record of such a ball
    // Removes the contents with these indices, of which the highest comes first, from the record of a ball that the
    // player has opened. Tells the server what came out.
    static void UpdateTrophyBallData(const MapObjectGameData& opened, const std::vector<int32_t>& removed,
                                     const GameProto::Update_object_event& cameOut);
};
