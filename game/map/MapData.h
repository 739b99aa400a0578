#pragma once
#include <cstdint>

#include "game/map/records/MapDataCache.h"

namespace google::protobuf {
template <class Element>
class RepeatedPtrField;
}
namespace GameProto {
class Game_data;
class Grid_data;
}  // namespace GameProto

// A whole map as it is kept and as it is built from.
struct MapSnapshot {
    MapDataCache map;                           // the cells; each with the object whose anchor it is
    MapGridPurificationDataCache purification;  // in the order of the cells
    EntityAndMonsterDataCache objects;          // what is known of the objects; without any they are new
    bool isNew = false;                         // nobody has played on it yet
};

// The island while it is not on the screen: filled at login, built from whenever the player comes home, and written
// back when they leave.
class MapData {
public:
    static constexpr std::string_view BASE_CAMP_MAP_NAME = "Map_BaseCamp";

    static const MapSnapshot& Island();

    static void LoadGameDataFromLocalCache();  // or else from the template
    static void LoadDataFromServer(const GameProto::Game_data* data);
    static MapDataCache GetMapDataCache();  // the template, with which every island begins

    static void BaseCampLocaCacheChange();  // takes over how the island is now

    // ---- the island of somebody else, from the cells that the server tells of it
    using GridList = google::protobuf::RepeatedPtrField<GameProto::Grid_data>;
    static MapSnapshot PlunderedLand(const GridList& grid);
};
