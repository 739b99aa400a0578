#pragma once
#include <cstdint>

#include "engine/core/Math.h"
#include "game/map/records/MapDataCache.h"

namespace google::protobuf {
template <class Element>
class RepeatedPtrField;
}
namespace GameProto {
class Game_data;
class Grid_data;
}  // namespace GameProto

// A whole map in the form in which it is saved. MapBuild builds maps from it.
struct MapSnapshot {
    MapDataCache map;  // the cells; an object is entered only in its anchor, the cell with its lowest x and y
    MapGridPurificationDataCache purification;  // how far each cell is cured, in the order of the cells
    EntityAndMonsterDataCache objects;          // the state of the objects; if empty, all objects start as new
    bool isUnplayed = false;                    // nobody has played on this map yet
};

// Holds the player's island while another map is on the screen. The record is filled at login. Each time the player
// comes home, the island is built from it; it is updated when the player leaves, and with every full save on the
// island.
class MapData {
public:
    static constexpr std::string_view BASE_CAMP_MAP_NAME = "Map_BaseCamp";

    static const MapSnapshot& Island();

    static void LoadGameDataFromLocalCache();  // without a saved island: from the template
    static void LoadDataFromServer(const GameProto::Game_data& data);
    static MapDataCache GetMapDataCache();  // the template: the land with which every island begins

    static void BaseCampLocaCacheChange();  // updates the record from the island on the screen; elsewhere does nothing

    // ---- raids: another player's island, made from the cells that the server sent
    using GridList = google::protobuf::RepeatedPtrField<GameProto::Grid_data>;
    static MapSnapshot PlunderedLand(const GridList& grid);

    // ---- a 2D vector as a text such as "{1.5,-2}". Numbers that are missing are read as 0.
    static std::string VectorToText(engine::Vec2 vector);
    static engine::Vec2 VectorFromText(std::string_view text);
};
