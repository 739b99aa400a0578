#pragma once
#include <array>
#include <cstdint>
#include <optional>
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

// Loot balls: floating things that hold map objects for which there was no free cell. Whoever hands out objects puts
// into one what finds no room. Each ball has a record, by which the server knows it too: the same contents, wherever
// it stands in either list.
class TrophyBallMgr {
public:
    static constexpr std::array<int32_t, 6> trophyBallID{72901, 72902, 72903, 72904, 72905, 72906};  // by rarity
    static inline const engine::Vec3 INIT_POS{2, 12, 0};  // where nothing better is known
    static engine::Vec3 PlaceInView();                    // beside what else was given

    static int32_t GetTrophyBallByRarity(int32_t rarity);
    static int32_t GetTrophyBallID(int32_t entityID);
    static int32_t GetTrophyBallID(const std::vector<int32_t>& entityIDList);  // of the rarest
    static bool IsTrophyBall(int32_t entityID);

    // For the player's island, whatever map is in play: a ball before his eyes where the island stands, else one that
    // waits there, and null.
    static MapObject* BringHome(MapObjectGameData ball, std::optional<engine::Vec3> place = {});
    static MapObject* BringHome(const std::vector<int32_t>& idList, std::optional<engine::Vec3> place = {});
    // The record of a ball with whatever may float in one: free things other than monsters may not.
    static MapObjectGameData Pack(std::vector<int32_t> idList);

    // On the map in play. Null when nothing of it may float in a ball.
    static MapObject* AddTrophyBall(engine::Vec3 pos, std::vector<int32_t> idList);
    static MapObject* AddTrophyBall(Point point, std::vector<int32_t> idList);
    static MapObject* AddTrophyBall(engine::Vec3 pos, const MapObject& content);  // with all that it has been through
    static MapObject* AddTrophyBallEntity(engine::Vec3 pos, MapObjectGameData record);

    static const std::vector<MapObjectGameData>& BaseCampTrophyBallList();
    // Over the map in play. Where it is crowded the player is warned, and where it is full he can send no dragon for
    // more. Whatever is his floats there all the same.
    enum class Sky { HasRoom, Crowded, Full };
    static Sky HowFull();
    static const engine::Dict<int32_t, std::vector<MapObjectGameData>>& ChapterEmptyBallDic();
    static const engine::Dict<int32_t, std::vector<engine::Vec3>>& BallPos();  // by the places of the records
    static void ClearLevelData(int32_t chapterIndex);

    // Whether a content comes out as new, for nothing is known of it.
    static bool ShouldInit(const MapObjectGameData& content);

    static void InitDataFromCache();  // when there is no server to ask
    static void InitDataFromServer(const GameProto::Camp_data& camp);
    static void InitTrophyBalls();  // once a map stands
    static void RecordBallPos();

    static bool CheckDataValid(const MapObjectGameData& ball);
    // Takes out the contents at these places, the highest first, and tells the server what came out.
    static void UpdateTrophyBallData(const MapObject& opened, const std::vector<int32_t>& removed,
                                     const GameProto::Update_object_event& cameOut);
};
